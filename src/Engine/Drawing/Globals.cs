namespace Engine.Drawing;

/// <summary>Values and keywords that every shader sees whose material sets none of its own.</summary>
public static class Globals
{
    public static ValueSet Values { get; } = new();
}
