namespace Engine;

/// <summary>A colour or an alpha at a place in a gradient.</summary>
public readonly record struct GradientKey<T>(float Time, T Value);
