/*
 * Stores shader values by name and counts its changes, so that ShaderProgram.Use can skip setting
 * value uniforms while the same sets report the same versions. Lookups start here and go on to the
 * set below; writes touch only this set. Code that changes the dictionary must also raise the
 * count.
 */
using System.Numerics;

namespace Engine.Drawing.Shaders;

/// <summary>Values for shaders by name. Names that no shader reads do no harm.</summary>
public sealed class ValueSet
{
    readonly Dictionary<ValueId, ShaderValue> _values = [];
    int _version;

    /// <summary>Increases with every change.</summary>
    internal int Version => _version + (Below?.Version ?? 0);

    /// <summary>The set that is searched for whatever this one lacks.</summary>
    internal ValueSet? Below { get; init; }

    public void SetFloat(ValueId name, float value) => Set(name, new ShaderValue(new Vector4(value, 0, 0, 0)));
    public void SetVector(ValueId name, Vector4 value) => Set(name, new ShaderValue(value));
    public void SetColor(ValueId name, Color value) => Set(name, new ShaderValue(value.ToVector()));

    /// <summary>Null restores the shader's default.</summary>
    public void SetTexture(ValueId name, Texture? value)
    {
        if (value is null) Remove(name);
        else Set(name, new ShaderValue(default, value));
    }

    /// <summary>
    /// Off removes the entry instead of storing 0, so a set that is searched later can still turn
    /// the keyword on.
    /// </summary>
    public void SetKeyword(string keyword, bool on)
    {
        if (on) SetFloat(ValueId.OfKeyword(keyword), 1);
        else Remove(ValueId.OfKeyword(keyword));
    }

    public void Remove(ValueId name)
    {
        if (_values.Remove(name)) _version++;
    }

    public void Clear()
    {
        _values.Clear();
        _version++;
    }

    /// <summary>
    /// Values that the other set only finds through its Below aren't copied, and this set keeps its
    /// own Below.
    /// </summary>
    public void CopyFrom(ValueSet other)
    {
        _values.Clear();
        foreach (var (name, value) in other._values) _values.Add(name, value);
        _version++;
    }

    public bool TryGet(ValueId name, out ShaderValue value) => _values.TryGetValue(name, out value)
        || Below?.TryGet(name, out value) == true;

    void Set(ValueId name, in ShaderValue value)
    {
        // Setting an equal value again leaves the version alone: storing 2 twice raises it once.
        if (_values.TryGetValue(name, out var old) && old == value) return;
        _values[name] = value;
        _version++;
    }
}
