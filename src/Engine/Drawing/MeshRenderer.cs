using Engine.Objects;

namespace Engine.Drawing;

/// <summary>Draws the mesh of the object's MeshFilter.</summary>
public sealed class MeshRenderer : ModelRenderer
{
    MeshFilter? _filter;

    private protected override Mesh? ShownMesh
    {
        get
        {
            if (_filter == null) _filter = Get<MeshFilter>();
            return _filter?.Mesh is { IsDestroyed: false } mesh ? mesh : null;
        }
    }

    public override Bounds Bounds => ShownMesh is { } mesh ? mesh.Bounds.Transformed(Transform.World) : new Bounds(Transform.Position, default);

    internal override void Paint(Painter painter, int part) => Paint(painter, part, firstBone: -1);
}
