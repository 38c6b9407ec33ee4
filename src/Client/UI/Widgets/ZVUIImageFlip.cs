using Engine.Objects;
using Engine.UI.Meshes;

namespace Client.UI.Widgets;

/// <summary>Flips the mesh of a graphic about the middle of its rectangle.</summary>
sealed class ZVUIImageFlip : MeshEffect
{
    public enum EFlipType { Horizontal, Vertical, HorizontalAndVertical }

    [Setting] public EFlipType FlipType { get; set => Change(ref field, value); }

    public override void ModifyMesh(MeshBuilder mesh)
    {
        var centre = RectTransform.Rect.Center;
        foreach (ref var vertex in mesh.Vertices)
        {
            if (FlipType is EFlipType.Horizontal or EFlipType.HorizontalAndVertical) vertex.Position.X = 2 * centre.X - vertex.Position.X;
            if (FlipType is EFlipType.Vertical or EFlipType.HorizontalAndVertical) vertex.Position.Y = 2 * centre.Y - vertex.Position.Y;
        }
    }
}
