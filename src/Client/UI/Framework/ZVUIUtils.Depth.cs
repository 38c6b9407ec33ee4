using Client.UI.Facade;
using Engine.Objects;

namespace Client.UI.Framework;

/// <summary>The depth of a window, by its root's transform. An object that is no window is left alone, and has depth 0.</summary>
static partial class ZVUIUtils
{
    public static void SetWinDepth(Transform? winTrans, int depth) => WindowOn(winTrans)?.SetStaticDepth(depth);

    public static void SetWinAutoDepth(Transform? winTrans, int min, int max) => WindowOn(winTrans)?.SetAutoDepth(min, max);

    public static int GetWinSortingOrder(Transform? winTrans) => WindowOn(winTrans)?.SortingOrder ?? 0;

    public static int GetSiblingIndex(Transform? trans) => trans == null ? 0 : trans.SiblingIndex;

    /// <summary>The depth of the window that an object lies in. A window's root doesn't lie in its own window.</summary>
    public static int GetWinDepthByChild(Transform? trans) =>
        ZVUINew.GetTransViewNames(trans, null) is { Length: > 0 } plugin ? ZVUINew.GetWinDepth(plugin) : 0;

    internal static ZVUIWindow? WindowOn(Transform? winTrans) => winTrans.OrNull()?.Get<ZVUIWindow>();
}
