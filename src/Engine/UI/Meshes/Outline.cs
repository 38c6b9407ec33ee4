using System.Numerics;

namespace Engine.UI.Meshes;

/// <summary>Outlines a graphic with four diagonal copies.</summary>
public sealed class Outline : CopyEffect
{
    static readonly Vector2[] s_directions = [new(1, 1), new(1, -1), new(-1, 1), new(-1, -1)];

    private protected override ReadOnlySpan<Vector2> Directions => s_directions;
}
