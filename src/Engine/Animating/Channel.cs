using System.Numerics;
using System.Text.Json;
using Engine.Objects;
using Engine.Settings;

namespace Engine.Animating;

/// <summary>A component setting that clips can animate, represented as a Vector4.</summary>
abstract class Channel(Type component)
{
    /// <summary>One factory for each supported value type. A factory returns null for settings of other types.</summary>
    static readonly Func<Type, Setting, Channel?>[] s_kinds =
    [
        Kind(static x => new Vector4(x, 0, 0, 0), static v => v.X),
        Kind(static x => new Vector4(x, 0, 0, 0), static v => (int)v.X),
        Kind(static x => new Vector4(x ? 1 : 0, 0, 0, 0), static v => v.X >= 1),
        Kind(static x => new Vector4(x, 0, 0), static v => new Vector2(v.X, v.Y)),
        Kind(static x => new Vector4(x, 0), static v => v.AsVector3()),
        Kind(static x => x, static v => v),
        Kind(static x => x.ToVector(), static v => new Color(v.X, v.Y, v.Z, v.W)),
        Kind(static x => x.AsVector4(), static v => v.AsQuaternion()),
    ];

    static readonly Dictionary<string, Channel> s_byName = [];

    public Type Component => component;

    /// <summary>Whether values are quaternions, which are blended the short way round and normalised.</summary>
    public abstract bool IsRotation { get; }

    public abstract Vector4 Get(Component target);

    public abstract void Set(Component target, Vector4 value);

    /// <summary>Parses a value written as in templates.</summary>
    public abstract Vector4 Read(JsonElement json);

    /// <summary>Finds a channel by class and setting name, such as "Transform.LocalScale".</summary>
    public static Channel Find(string name)
    {
        if (s_byName.TryGetValue(name, out var channel)) return channel;
        var dot = name.LastIndexOf('.');
        var type = ComponentTypes.Find(name[..Math.Max(dot, 0)])
            ?? throw new FormatException($"'{name}' should be a component class, a dot and a setting");
        var table = SettingTable.Of(type);
        var setting = table.Find(name[(dot + 1)..]) ?? throw new FormatException($"'{name}': there is no such setting, only {table.Names}");
        foreach (var kind in s_kinds)
        {
            if (kind(type, setting) is not { } found) continue;
            s_byName[name] = found;
            return found;
        }
        throw new FormatException($"'{name}' can't be animated: it isn't made of numbers");
    }

    /// <summary>Interpolates between two values, for t from 0 to 1.</summary>
    public Vector4 Blend(Vector4 from, Vector4 to, float t)
    {
        if (!IsRotation) return Vector4.Lerp(from, to, t);
        return Vector4.Normalize(Vector4.Lerp(from, Vector4.Dot(from, to) < 0 ? -to : to, t));
    }

    static Func<Type, Setting, Channel?> Kind<T>(Func<T, Vector4> toNumbers, Func<Vector4, T> toValue) =>
        (component, setting) => setting is Setting<T> typed ? new Channel<T>(component, typed, toNumbers, toValue) : null;
}

sealed class Channel<T>(Type component, Setting<T> setting, Func<T, Vector4> toNumbers, Func<Vector4, T> toValue) : Channel(component)
{
    public override bool IsRotation => typeof(T) == typeof(Quaternion);

    public override Vector4 Get(Component target) => toNumbers(setting.Get(target));

    public override void Set(Component target, Vector4 value) => setting.Set(target, toValue(value));

    public override Vector4 Read(JsonElement json) => toNumbers(ValueFormats.Get<T>().ReadOrNull(json, null));
}
