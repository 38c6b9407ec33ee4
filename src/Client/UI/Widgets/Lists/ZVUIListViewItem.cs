using System.Numerics;
using Client.UI.Widgets.Lists.Animations;
using Engine;
using Engine.UI;
using Engine.UI.Layout;

namespace Client.UI.Widgets.Lists;

/// <summary>One entry of a list view. It has an instance of its template only while it is near the viewport.</summary>
sealed class ZVUIListViewItem(string itemName, bool isStaticSize, object? data, SetItem? onSetItem, string? hash)
{
    public readonly string itemName = itemName;

    /// <summary>The entry has its template's size. Otherwise it is bound to an instance to be measured.</summary>
    public readonly bool isStaticSize = isStaticSize;
    public object? data = data;
    public SetItem? onSetItem = onSetItem;

    /// <summary>Entries with equal hashes before and after an animated update count as the same. Null for none.</summary>
    public string? hash = hash;

    public RectTransform? trans;

    /// <summary>The instance shows this entry's data, and its layout has been updated for it.</summary>
    public bool hasSetItem, hasUpdateLayout;

    /// <summary>The entry's callback is running, and writes to the instance.</summary>
    public bool isBeingSet;

    /// <summary>The entry has left the view, and keeps its instance until another entry needs it.</summary>
    public bool inCache;

    /// <summary>The entry's index when it was last shown or cached.</summary>
    public int displayIndex;

    /// <summary>Its box in layout space.</summary>
    public Rect rect;

    /// <summary>The space before it in its row, and above it.</summary>
    public Vector2 margin;

    /// <summary>Start and end of its line along the scroll axis.</summary>
    public Vector2 viewRange;

    /// <summary>The anchored position of its instance at rest, and where the stage Move starts.</summary>
    public Vector2 pos, previousPos;

    public ZVUIListViewAnimType animState;
    public ZVUIListViewAnim? animator;

    public bool IsAnimating => animState != ZVUIListViewAnimType.None;

    /// <summary>Puts the instance at its place, at full size and opaque.</summary>
    public void ShowAtRest()
    {
        trans!.AnchoredPosition = pos;
        trans.LocalScale = Vector3.One;
        trans.Get<ZVUIButtonScale>()?.TakeRestScale();          // it may have been shown in the middle of an animation
        trans.Get<CanvasGroup>()?.Alpha = 1;
    }
}
