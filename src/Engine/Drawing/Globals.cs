using Engine.Drawing.Shaders;

namespace Engine.Drawing;

/// <summary>Shader values and keywords that apply wherever a material doesn't set its own.</summary>
public static class Globals
{
    public static ValueSet Values { get; } = new();
}
