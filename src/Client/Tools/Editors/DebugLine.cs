using Engine;
using Engine.Drawing.Lines;
using Engine.Objects;

namespace Client.Tools.Editors;

/// <summary>The lines with which tools show what has no look of its own.</summary>
static class DebugLine
{
    /// <summary>Its points are in the world.</summary>
    public static LineRenderer Add(SceneObject owner, Color color, float width, bool loops = false)
    {
        var line = owner.Add<LineRenderer>();
        line.StartColor = color;
        line.EndColor = color;
        line.WidthMultiplier = width;
        line.Loops = loops;
        return line;
    }
}
