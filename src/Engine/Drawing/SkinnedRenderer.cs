using Engine.Objects;

namespace Engine.Drawing;

/// <summary>Draws a mesh that follows bones: objects that animators move.</summary>
public sealed class SkinnedRenderer : Renderer
{
    // Where BoneTexture put its bones, and in which frame.
    internal int FirstBone { get; set; }
    internal int BonesFrame { get; set; }

    [Setting] public Mesh? Mesh { get; set; }

    /// <summary>In the order in which the mesh's weights count them.</summary>
    [Setting] public Transform[] Bones { get; set; } = [];

    private protected override Material StandardMaterial => Drawing.Material.Solid;

    /// <summary>Around all that each bone moves.</summary>
    public override Bounds Bounds
    {
        get
        {
            if (!Mesh.IsAlive()) return new Bounds(Transform.Position, default);
            Bounds? all = null;
            var boxes = Mesh.BoneBounds;
            for (var i = 0; i < boxes.Length && i < Bones.Length; i++)
            {
                if (boxes[i] is not { } box || Bones[i] == null) continue;
                var moved = box.Transformed(Bones[i].World);
                all = all?.Including(moved) ?? moved;
            }
            return all ?? Mesh.Bounds.Transformed(Transform.World);
        }
    }

    internal override int PartCount => Math.Max(1, Mesh!.Parts.Count);

    internal override bool IsSeenBy(Camera camera) => Mesh.IsAlive() && Bones.Length > 0 && base.IsSeenBy(camera);

    internal override void Paint(Painter painter, int part) =>
        painter.DrawMesh(Mesh!, part, new Look(MaterialFor(part)), Transform.World, BoneTexture.Place(this));
}
