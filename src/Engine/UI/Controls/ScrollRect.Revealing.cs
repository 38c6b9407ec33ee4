using System.Numerics;
using Engine.Objects;
using Engine.UI.Layout;

namespace Engine.UI.Controls;

// Bringing a control into view.
public partial class ScrollRect
{
    /// <summary>
    /// Whether a control shows, or would if the views around it scrolled. Lists and tabs keep spare rows and hidden pages active, far from
    /// the screen.
    /// </summary>
    internal static bool CanReveal(RectTransform item)
    {
        for (var view = Above(item); view != null; view = view.Outer)
        {
            if (!view.Holds(item)) continue;
            if (!Overlap(item, view.View) && !Overlap(item, view.Content!)) return false;
            item = view.View;
        }
        return Canvas.Above(item)?.Root.Transform is not RectTransform screen || Overlap(item, screen);
    }

    /// <summary>Scrolls the views around a control the least way that shows it.</summary>
    internal static void Reveal(RectTransform item)
    {
        for (var view = Above(item); view != null; view = view.Outer)
        {
            if (!view.Holds(item)) continue;
            var area = view.View.Rect;
            var place = item.InSpaceOf(view.View, item.Rect);
            var way = Vector2.Max(area.Min - place.Min, Vector2.Zero) - Vector2.Max(place.Max - area.Max, Vector2.Zero);
            way *= new Vector2(view.Horizontal ? 1 : 0, view.Vertical ? 1 : 0);
            if (way != Vector2.Zero) view.JumpTo(view.Content!.AnchoredPosition + way);
        }
    }

    static ScrollRect? Above(RectTransform item) => item.Parent?.SceneObject.GetAbove<ScrollRect>();

    bool Holds(RectTransform item) => Content.IsAlive() && item.IsBelow(Content);

    static bool Overlap(RectTransform item, RectTransform area) => item.InSpaceOf(area, item.Rect).Overlaps(area.Rect);
}
