using Engine.Objects;
using Engine.UI.Meshes;

namespace Client.UI.Widgets;

/// <summary>Builds a symmetric image from a sprite that shows only its left half, its top half, or its top left quarter.</summary>
sealed class ZVUIImageMirror : MeshEffect
{
    const int X = 0, Y = 1;

    [Setting] public bool horizontal { get; set => Change(ref field, value); }
    [Setting] public bool vertical { get; set => Change(ref field, value); }

    public override void ModifyMesh(MeshBuilder mesh)
    {
        var rect = RectTransform.Rect;
        if (horizontal) Mirror(mesh, X, rect.XMin, rect.Center.X);
        if (vertical) Mirror(mesh, Y, rect.YMax, rect.Center.Y);
    }

    /// <summary>Squeezes the quads into the half at this edge, and adds their mirror images in the other half.</summary>
    static void Mirror(MeshBuilder mesh, int axis, float edge, float centre)
    {
        var count = mesh.Count / 4 * 4;
        mesh.AddQuads(count / 4);
        var vertices = mesh.Vertices;
        for (var i = 0; i < count; i++)
        {
            vertices[i].Position[axis] = (vertices[i].Position[axis] + edge) / 2;

            // The copies go in reverse order, so that they face the same way.
            ref var copy = ref vertices[^(i + 1)];
            copy = vertices[i];
            copy.Position[axis] = 2 * centre - copy.Position[axis];
        }
    }
}
