namespace Engine.Particles;

/// <summary>A range from which each particle gets a random value.</summary>
public readonly record struct MinMax(float Min, float Max)
{
    public static implicit operator MinMax(float value) => new(value, value);

    public static MinMax operator *(MinMax range, float factor) => new(range.Min * factor, range.Max * factor);
}
