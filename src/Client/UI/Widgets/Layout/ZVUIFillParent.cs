using System.Numerics;
using Client.UI.Framework;
using Engine.Objects;
using Engine.UI.Layout;

namespace Client.UI.Widgets.Layout;

/// <summary>Sizes its rectangle to its parent's, less a padding. A window runs it once when it wakes, and then removes it.</summary>
sealed class ZVUIFillParent : Behaviour
{
    [Setting] public bool FillWidth, FillHeight;
    [Setting] public float PaddingWidth, PaddingHeight;

    public void UpdateView()
    {
        if (Transform is not RectTransform { Parent: RectTransform parent } rect) return;
        ZVUIUtils.SetSize(rect, new Vector2(
            FillWidth ? parent.Rect.Width - PaddingWidth : rect.Rect.Width,
            FillHeight ? parent.Rect.Height - PaddingHeight : rect.Rect.Height));
    }
}
