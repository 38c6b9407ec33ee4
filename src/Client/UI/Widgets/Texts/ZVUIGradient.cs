using System.Numerics;
using Engine;
using Engine.Objects;
using Engine.UI.Meshes;

namespace Client.UI.Widgets.Texts;

/// <summary>
/// Cuts each quad of a graphic into bands from one colour to the next. The colours replace the graphic's own, alpha included,
/// and with fewer than two nothing is drawn.
/// </summary>
sealed class ZVUIGradient : MeshEffect
{
    public enum EGradientDir { TopToBottom, BottomToTop, LeftToRight, RightToLeft }

    /// <summary>
    /// For each direction, the two edges along which the colour changes, each from its start corner to its end corner.
    /// A glyph's corners are 0 top left, 1 top right, 2 bottom right and 3 bottom left.
    /// </summary>
    static readonly (int Start, int End)[][] s_cornerPairs = [[(0, 3), (1, 2)], [(3, 0), (2, 1)], [(0, 1), (3, 2)], [(1, 0), (2, 3)]];

    [Setting] public EGradientDir GradientDir { get; set => Change(ref field, value); }

    /// <summary>From the start edge to the end edge.</summary>
    [Setting] public Color[] ColorArray { get; set => Change(ref field, value ?? []); } = [Color.Black, Color.White];

    /// <summary>The gradient comes before outlines and shadows, which keep their own colours that way.</summary>
    public override bool RunsFirst => true;

    public override void ModifyMesh(MeshBuilder mesh)
    {
        using var rented = PooledList<UIVertex>.Rent();
        var stream = rented.Items;
        mesh.GetStream(stream);
        mesh.Clear();
        for (var at = 0; at + 6 <= stream.Count && (uint)GradientDir < s_cornerPairs.Length; at += 6)
            if (stream[at].Position != stream[at + 2].Position)
                AddBands(mesh, [stream[at], stream[at + 1], stream[at + 2], stream[at + 4]]);
    }

    void AddBands(MeshBuilder mesh, ReadOnlySpan<UIVertex> quad)
    {
        Span<UIVertex> band = stackalloc UIVertex[4];
        for (var i = 0; i + 1 < ColorArray.Length; i++)
        {
            foreach (var (start, end) in s_cornerPairs[(int)GradientDir])
            {
                band[start] = Boundary(quad[start], quad[end], i);
                band[end] = Boundary(quad[start], quad[end], i + 1);
            }
            mesh.AddQuad(band);
        }
    }

    UIVertex Boundary(in UIVertex start, in UIVertex end, int index)
    {
        if (index == 0 || index == ColorArray.Length - 1) return (index == 0 ? start : end) with { Color = ColorArray[index] };
        var t = (float)index / (ColorArray.Length - 1);
        return new UIVertex(Vector3.Lerp(start.Position, end.Position, t), ColorArray[index], Vector2.Lerp(start.Uv0, end.Uv0, t),
            Vector2.Lerp(start.Uv1, end.Uv1, t))
        {
            Normal = Vector3.Lerp(start.Normal, end.Normal, t),
            Tangent = Vector4.Lerp(start.Tangent, end.Tangent, t),
        };
    }
}
