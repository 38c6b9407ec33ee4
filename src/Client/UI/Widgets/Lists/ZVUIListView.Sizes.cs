using System.Numerics;
using Client.UI.Framework;

namespace Client.UI.Widgets.Lists;

// What follows from the content being larger or smaller than the viewport: AutoScroll, and the shrinking of the viewport.
sealed partial class ZVUIListView
{
    void SetPanelSize(Vector2 size)
    {
        if (this == null) return;           // a callback has destroyed the list
        Panel.SizeDelta = size;
        UpdateAutoScroll();
    }

    void UpdateAutoScroll()
    {
        if (!AutoScroll) return;
        if (HasVertical(direction)) Vertical = ContentHeight > ViewPortHeight;
        if (HasHorizontal(direction)) Horizontal = ContentWidth > ViewPortWidth;
        KeepShortContentAtStart();
    }

    /// <summary>
    /// An axis that AutoScroll has switched off doesn't spring back, so rows that were moved away would stay out of sight.
    /// </summary>
    void KeepShortContentAtStart()
    {
        if (!AutoScroll) return;
        var position = Panel.AnchoredPosition;
        if (HasHorizontal(direction) && ContentWidth <= ViewPortWidth) position.X = 0;
        if (HasVertical(direction) && ContentHeight <= ViewPortHeight) position.Y = 0;
        if (position != Panel.AnchoredPosition) Panel.AnchoredPosition = position;
    }

    /// <summary>Shrinks the viewport to the content, as the two settings ask.</summary>
    void Shrink()
    {
        if (AutoShrinkWidth)
        {
            var width = Layout.MaxWidth;
            if (width <= 0 || (HasHorizontal(direction) && width > originSize.X)) width = originSize.X;
            ZVUIUtils.SetSize(View, new Vector2(width, ViewPortHeight));
            if (!HasHorizontal(direction)) ZVUIUtils.SetSize(Panel, new Vector2(width, ContentHeight));
        }
        var height = Math.Min(ContentHeight, originSize.Y);
        if (AutoShrinkHeight && height != ViewPortHeight)
        {
            ZVUIUtils.SetSize(View, new Vector2(ViewPortWidth, height));
            Panel.AnchoredPosition = GetClampContentPos(Panel.AnchoredPosition);
        }
        UpdateAutoScroll();
    }
}
