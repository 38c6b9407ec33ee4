using System.Numerics;
using Engine;
using Engine.Objects;
using Engine.UI.Meshes;

namespace Client.UI.Kit;

/// <summary>The older kit's widget that shows a whole texture. Without a texture it draws nothing.</summary>
sealed class KitTexture : RawImage, IKitWidget
{
    public KitTexture() => RaycastTarget = false;

    [Setting] public int Depth { get => DrawDepth; set => DrawDepth = value; }

    [Setting] public KitDrawType DrawType { get; set => Change(ref field, value); }

    /// <summary>The widths of the edges in pixels: left, bottom, right, top.</summary>
    [Setting] public Vector4 Border { get; set => Change(ref field, value); }

    /// <summary>How much of a simple widget shows, from its left edge.</summary>
    [Setting] public float FillAmount { get; set => Change(ref field, value); } = 1;

    protected override void OnPopulateMesh(MeshBuilder mesh)
    {
        if (MainTexture is not { } texture) return;
        var rect = RectTransform.Rect;
        var uv = UvRect;
        var low = new Vector2(Border.X, Border.Y);
        var high = new Vector2(Border.Z, Border.W);
        if (DrawType == KitDrawType.Focus) mesh.AddQuad(rect.Min + low, rect.Max - high, Color, uv.Min, uv.Max);
        else if (DrawType != KitDrawType.Sliced) mesh.AddQuad(rect.Min, FillEnd(rect), Color, uv.Min, FillEnd(uv));
        else
        {
            var size = new Vector2(texture.Width, texture.Height);
            ReadOnlySpan<Vector2> cuts = [rect.Min, rect.Min + low, rect.Max - high, rect.Max];
            ReadOnlySpan<Vector2> uvCuts = [uv.Min, uv.Min + low / size, uv.Max - high / size, uv.Max];
            for (var y = 0; y < 3; y++)
            {
                for (var x = 0; x < 3; x++)
                {
                    var uvMin = Cross(uvCuts, x, y);
                    var uvMax = Cross(uvCuts, x + 1, y + 1);
                    mesh.AddQuad(Cross(cuts, x, y), Cross(cuts, x + 1, y + 1), Color, uvMin, uvMax);
                }
            }
        }

        // Where the vertical cut x meets the horizontal cut y.
        static Vector2 Cross(ReadOnlySpan<Vector2> cuts, int x, int y) => new(cuts[x].X, cuts[y].Y);
    }

    Vector2 FillEnd(Rect whole) => new(whole.Min.X + whole.Width * FillAmount, whole.Max.Y);
}
