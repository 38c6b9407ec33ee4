using Engine.Drawing.Painting;
using Engine.Objects;

namespace Engine.Drawing.Skinning;

/// <summary>Draws a mesh that is deformed by bones: transforms that animators move.</summary>
public sealed class SkinnedRenderer : ModelRenderer
{
    // The index of this renderer's first bone in BoneTexture, and the frame for which it is valid.
    internal int FirstBone { get; set; }
    internal int BonesFrame { get; set; }

    [Setting] public Mesh? Mesh { get; set; }

    /// <summary>The bones, in the order in which the mesh's weights index them.</summary>
    [Setting] public Transform[] Bones { get; set; } = [];

    private protected override Mesh? ShownMesh => Mesh.IsAlive() && Bones.Length > 0 ? Mesh : null;

    /// <summary>The union of the bounds of all bones' vertices.</summary>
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

    internal override void Paint(Painter painter, int part) => Paint(painter, part, BoneTexture.Place(this));
}
