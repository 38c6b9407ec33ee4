using System.Numerics;
using Align = Client.UI.Widgets.Layout.ZVUILayout.Align;

namespace Client.UI.Widgets.Layout;

/// <summary>The arithmetic with which a layout places its children. It works on plain numbers, without scene objects.</summary>
static class Placing
{
    static readonly Vector2 s_middle = new(0.5f);

    /// <summary>
    /// The anchor and anchored position of a child. A positive margin points into the parent, and on a middle line right
    /// or down. A pinned child is placed as if its pivot were its centre; a flowing one may have any pivot.
    /// </summary>
    public static (Vector2 Anchor, Vector2 Position) Pin(Align align, Vector2 margin, Border border, Vector2 size, Vector2 pivot)
    {
        var (anchorX, x) = align switch
        {
            Align.Auto or Align.TopLeft or Align.CenterLeft or Align.BottomLeft => (0, margin.X + border.left),
            Align.TopRight or Align.CenterRight or Align.BottomRight => (1, -margin.X - border.right),
            _ => (0.5f, margin.X),
        };
        var (anchorY, y) = align switch
        {
            Align.Auto or Align.TopLeft or Align.TopCenter or Align.TopRight => (1, -margin.Y - border.top),
            Align.BottomLeft or Align.BottomCenter or Align.BottomRight => (0, margin.Y + border.bottom),
            _ => (0.5f, -margin.Y),
        };
        var anchor = new Vector2(anchorX, anchorY);
        return (anchor, new Vector2(x, y) + ((align == Align.Auto ? pivot : s_middle) - anchor) * size);
    }

    /// <summary>The pivot of a frame of this size that lies at the centre of what it frames.</summary>
    public static Vector2 FramePivot(Border border, Vector2 size) => s_middle + new Vector2(
        size.X > 0 ? (border.left - border.right) / size.X / 2 : 0,
        size.Y > 0 ? (border.bottom - border.top) / size.Y / 2 : 0);
}
