using System.Numerics;

namespace Engine.UI.Meshes;

/// <summary>Draws one copy of a graphic beneath it, offset by EffectDistance.</summary>
public sealed class Shadow : CopyEffect
{
    static readonly Vector2[] s_directions = [new(1, 1)];

    private protected override ReadOnlySpan<Vector2> Directions => s_directions;
}
