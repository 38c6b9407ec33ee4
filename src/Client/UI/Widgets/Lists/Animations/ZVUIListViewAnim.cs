using Client.Common;
using Client.UI.Widgets.Lists.Scrolling;
using Engine.UI.Layout;

namespace Client.UI.Widgets.Lists.Animations;

/// <summary>Animates the rows of a list view. The list sets the properties, then calls Init.</summary>
abstract class ZVUIListViewAnim
{
    public ZVUIScrollView.Direction direction { get; set; }
    public RectTransform viewTrans { get; set; } = null!;
    public RectTransform contentTrans { get; set; } = null!;
    public bool horizontalRevert { get; set; }
    public bool verticalRevert { get; set; }

    public abstract void Init();

    /// <summary>Starts a stage on entries that have instances. The callback gets each entry whose animation has ended.</summary>
    public abstract void Begin(ZVUIListViewAnimType animType, List<ZVUIListViewItem> itemList, Callback<ZVUIListViewItem>? onFinish);

    /// <summary>
    /// Ends all animations at once. Rows that stay are put in their places; those that leave are handed to their callback.
    /// </summary>
    public abstract void StopAllAnim();

    /// <summary>Ends one entry's animation without a callback, because its instance is given back.</summary>
    public abstract void KillTween(ZVUIListViewItem item);
}
