using System.Numerics;
using Engine.Drawing.Painting;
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
            return _filter?.Mesh.OrNull();
        }
    }

    public override Bounds Bounds =>
        ShownMesh is { } mesh ? mesh.Bounds.Transformed(Transform.World) : new Bounds(Transform.Position, default);

    /// <summary>
    /// Sends the vertices anew in each frame, so that neighbours with the same look share a draw call. It is for many small, unlit meshes:
    /// the shader gets only world positions and texture coordinates.
    /// </summary>
    [Setting] public bool IsBatched { get; set; }

    internal override void Paint(Painter painter, int part)
    {
        var mesh = ShownMesh!;
        if (!IsBatched || part >= mesh.PartCount)
        {
            Paint(painter, part, firstBone: -1);
            return;
        }

        var (first, count) = mesh.PartRange(part);
        var positions = mesh.Positions;
        var uv = mesh.Uv;
        var world = Transform.World;
        var vertices = painter.Triangles(LookOf(part), positions.Length, mesh.Triangles.AsSpan(first, count));
        for (var i = 0; i < vertices.Length; i++)
            vertices[i] = new Vertex(Vector3.Transform(positions[i], world), new Color32(255, 255, 255), uv?[i] ?? default);
    }
}
