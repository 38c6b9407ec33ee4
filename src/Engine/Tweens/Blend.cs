using System.Numerics;

namespace Engine.Tweens;

/// <summary>The interpolation function for each type that tweens can animate.</summary>
static class Blend<T>
{
    public static readonly Func<T, T, float, T> At = Blends.Table.GetValueOrDefault(typeof(T)) as Func<T, T, float, T>
        ?? throw new NotSupportedException($"Tweens can't move a {typeof(T).Name}: add it to the table of blends");
}

static class Blends
{
    public static readonly Dictionary<Type, Delegate> Table = new[]
    {
        Of<float>(float.Lerp),
        Of<long>(static (a, b, t) => a + (long)(((double)b - a) * t)),
        Of<Vector2>(Vector2.Lerp),
        Of<Vector3>(Vector3.Lerp),
        Of<Vector4>(Vector4.Lerp),
        Of<Quaternion>(Quaternion.Slerp),
        Of<Color>(Color.Lerp),
    }.ToDictionary();

    static KeyValuePair<Type, Delegate> Of<T>(Func<T, T, float, T> blend) => new(typeof(T), blend);
}
