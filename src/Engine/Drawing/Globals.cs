namespace Engine.Drawing;

/// Values and keywords that every shader sees whose material sets none of its own.
public static class Globals
{
    public static ValueSet Values { get; } = new();
}
