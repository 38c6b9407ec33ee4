using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Drawing.Painting;
using Engine.Objects;

namespace Engine.Drawing.Shaders;

/// <summary>A compiled shader variant, and the binding of its uniforms to values.</summary>
sealed class ShaderProgram
{
    readonly record struct Input(Uniform Uniform, ValueId Name, ShaderValue Default);

    static readonly ValueId s_mainTexture = "_MainTex";

    readonly IGpu _home = Graphics.Gpu;
    readonly int _number;
    readonly List<Input> _values = [], _textures = [];
    readonly Uniform? _world, _viewProjection, _firstBone;

    // What the uniforms were last set from. They keep their values, so unchanged ones are skipped.
    Material? _material;
    ValueSet? _own;
    (int Material, int Own, int Global) _versions;
    Matrix4x4 _lastWorld, _lastViewProjection;

    public ShaderProgram(int number, Dictionary<ValueId, ShaderValue> defaults)
    {
        _number = number;
        foreach (ref readonly var uniform in _home.UniformsOf(number))
        {
            if (uniform.Name == "_World") _world = uniform;
            else if (uniform.Name == "_ViewProjection") _viewProjection = uniform;
            else if (uniform.Name == "_FirstBone") _firstBone = uniform;
            else
            {
                ValueId name = uniform.Name;
                (uniform.Kind == UniformKind.Texture ? _textures : _values).Add(new Input(uniform, name, defaults.GetValueOrDefault(name)));
            }
        }
    }

    public bool IsAtHome => _home == Graphics.Gpu;

    /// <summary>Looks a value up in the renderer's own values, then the material, then the globals.</summary>
    public static ShaderValue Find(ValueId name, ValueSet? own, Material material, in ShaderValue otherwise = default) =>
        own != null && own.TryGet(name, out var value) || material.Values.TryGet(name, out value) || Globals.Values.TryGet(name, out value)
            ? value
            : otherwise;

    /// <summary>Makes the program current and sets its uniforms. A main texture overrides any other "_MainTex".</summary>
    public void Use(Material material, ValueSet? own, Texture? mainTexture, in Matrix4x4 world, in Matrix4x4 viewProjection, int firstBone)
    {
        _home.UseProgram(_number);
        SetMatrix(_world, world, ref _lastWorld);
        SetMatrix(_viewProjection, viewProjection, ref _lastViewProjection);
        if (_firstBone is { } bone) _home.SetUniform(bone, [firstBone]);
        var versions = (material.Values.Version, own?.Version ?? 0, Globals.Values.Version);
        if (_material != material || _own != own || _versions != versions)
        {
            _material = material;
            _own = own;
            _versions = versions;
            foreach (ref readonly var input in CollectionsMarshal.AsSpan(_values))
            {
                var vector = Find(input.Name, own, material, input.Default).Vector;
                _home.SetUniform(input.Uniform, MemoryMarshal.CreateReadOnlySpan(ref vector.X, SizeOf(input.Uniform.Kind)));
            }
        }
        // Programs share the texture units, so textures are bound every time.
        foreach (ref readonly var input in CollectionsMarshal.AsSpan(_textures))
        {
            var texture = mainTexture != null && input.Name == s_mainTexture
                ? mainTexture
                : Find(input.Name, own, material, input.Default).Texture;
            if (!texture.IsAlive()) texture = Texture.White;
            // A texture can't be sampled while it is the render target.
            else if (ReferenceEquals(texture, Graphics.DrawnInto)) texture = Texture.Clear;
            _home.SetTexture(input.Uniform, texture.Number);
        }
    }

    public void Free()
    {
        if (IsAtHome) _home.DeleteProgram(_number);
    }

    void SetMatrix(Uniform? uniform, in Matrix4x4 value, ref Matrix4x4 last)
    {
        if (uniform is not { } u || value == last) return;
        last = value;
        _home.SetUniform(u, MemoryMarshal.CreateReadOnlySpan(in value.M11, 16));
    }

    static int SizeOf(UniformKind kind) => kind switch
    {
        UniformKind.Vector2 => 2,
        UniformKind.Vector3 => 3,
        UniformKind.Vector4 => 4,
        _ => 1,
    };
}
