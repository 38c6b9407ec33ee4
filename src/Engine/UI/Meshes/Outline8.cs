using System.Numerics;

namespace Engine.UI.Meshes;

/// <summary>Outlines a graphic with eight copies, diagonal and straight.</summary>
public sealed class Outline8 : CopyEffect
{
    static readonly Vector2[] s_directions = [new(-1, -1), new(-1, 0), new(-1, 1), new(0, -1), new(0, 1), new(1, -1), new(1, 0), new(1, 1)];

    private protected override ReadOnlySpan<Vector2> Directions => s_directions;
}
