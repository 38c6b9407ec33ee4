using System.Numerics;

namespace Engine.UI.Meshes;

/// <summary>One copy, at the distance.</summary>
public sealed class Shadow : CopyEffect
{
    static readonly Vector2[] s_directions = [new(1, 1)];

    private protected override ReadOnlySpan<Vector2> Directions => s_directions;
}
