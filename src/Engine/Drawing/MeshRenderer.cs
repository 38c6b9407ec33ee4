using Engine.Objects;

namespace Engine.Drawing;

/// <summary>Draws the mesh of the object's MeshFilter, each part with the material of the same index.</summary>
public sealed class MeshRenderer : Renderer
{
    MeshFilter? _filter;

    Mesh? Mesh
    {
        get
        {
            if (_filter == null) _filter = Get<MeshFilter>();
            return _filter?.Mesh is { IsDestroyed: false } mesh ? mesh : null;
        }
    }

    private protected override Material StandardMaterial => Drawing.Material.Solid;

    public override Bounds Bounds => Mesh is { } mesh ? mesh.Bounds.Transformed(Transform.World) : new Bounds(Transform.Position, default);

    internal override int PartCount => Math.Max(1, Mesh?.Parts.Count ?? 0);

    internal override bool IsSeenBy(Camera camera) => Mesh is not null && base.IsSeenBy(camera);

    internal override void Paint(Painter painter, int part) => painter.DrawMesh(Mesh!, part, new Look(MaterialFor(part)), Transform.World);
}
