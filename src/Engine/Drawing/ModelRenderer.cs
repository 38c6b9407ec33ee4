using System.Numerics;
using Engine.Drawing.Lighting;
using Engine.Drawing.Painting;

namespace Engine.Drawing;

/// <summary>
/// Draws a mesh: each part with the material of its slot, and the mesh's ground patch with the built-in patch material.
/// The patch takes no slot, so changing a model's materials or shaders leaves it alone.
/// </summary>
public abstract class ModelRenderer : Renderer
{
    /// <summary>Null if there is nothing to draw.</summary>
    private protected abstract Mesh? ShownMesh { get; }

    private protected override Material StandardMaterial => Drawing.Material.Solid;

    internal override int PartCount
    {
        get
        {
            if (ShownMesh is not { } mesh) return 0;
            return mesh.Patch.Count > 0 ? mesh.PartCount + 1 : mesh.PartCount;
        }
    }

    internal override (int Queue, int Material) SortingKeyOf(int part) =>
        part == ShownMesh!.PartCount ? (Drawing.Material.Patch.Queue, Drawing.Material.Patch.InstanceId) : base.SortingKeyOf(part);

    internal override bool IsSeenBy(Camera camera) => ShownMesh is not null && base.IsSeenBy(camera);

    /// <summary>The box in which the model or its planar shadow may show, so that shadows don't pop in at the picture's edge.</summary>
    private protected override Bounds CullingBounds
    {
        get
        {
            var box = Bounds;
            var sun = Surroundings.LightDirection;
            if (sun.Y >= 0 || ShownMesh!.Patch.Count == 0) return box;
            var reach = new Vector3(sun.X, 0, sun.Z) * (box.Extents.Y / -sun.Y);
            return new Bounds(box.Center + reach, box.Extents + Vector3.Abs(reach));
        }
    }

    private protected void Paint(Painter painter, int part, int firstBone)
    {
        var mesh = ShownMesh!;
        // The patch reads the model's own values, so that it fades with the model.
        var look = part < mesh.PartCount ? LookOf(part) : new Look(Drawing.Material.Patch, Values: ValuesOf(0) ?? MaterialFor(0).Values);
        painter.DrawMesh(mesh, part, look, Transform.World, firstBone);
    }
}
