using System.Numerics;
using Engine.Objects;

namespace Engine.UI.Meshes;

/// <summary>Draws copies of a graphic beneath it, in a colour of their own.</summary>
public abstract class CopyEffect : MeshEffect
{
    [Setting] public Color EffectColor { get; set => Change(ref field, value); } = new(0, 0, 0, 0.5f);

    /// <summary>How far a copy lies from the graphic.</summary>
    [Setting] public Vector2 EffectDistance { get; set => Change(ref field, value); } = new(1, -1);

    private protected abstract ReadOnlySpan<Vector2> Directions { get; }

    public sealed override void ModifyMesh(MeshBuilder mesh) => mesh.CopyBeneath(Directions, EffectDistance, EffectColor);
}
