using Client.Common;
using Client.UI.Framework;
using Client.UI.Framework.Views;
using Engine.Objects;

namespace Client.UI.Facade;

// Windows: their depth, their listeners and their removal.
static partial class ZVUINew
{
    const int ViewLayerSpacing = 1000000;

    static Callback<string, int>? luaRemoveWindowFunc;

    public static int GetWinDepth(string viewName) => GetWinDepth(ZVUIManager.GetViewTrans(viewName));

    public static int GetWinDepth(Transform? winTrans) => ZVUIUtils.WindowOn(winTrans)?.Depth ?? 0;

    /// <summary>A number that orders windows across all view layers.</summary>
    public static int GetLayeredWinDepth(Transform? winTrans) =>
        ZVUIUtils.WindowOn(winTrans) is { } window ? ZVUIManager.GetViewLayer(winTrans) * ViewLayerSpacing + window.Depth : 0;

    /// <summary>Has the listener told when the window that trans lies in is shown or hidden.</summary>
    public static void RegisterUIWindowListener(Transform? trans, IUIWindowListener listener) =>
        ViewAbove(trans)?.AddWindowListener(listener);

    public static void UnRegisterUIWindowListener(Transform? trans, IUIWindowListener listener) =>
        ViewAbove(trans)?.RemoveWindowListener(listener);

    public static void SetViewLayer(Transform? trans, int layer_name) => ZVUIManager.SetViewLayer(trans, layer_name);

    /// <summary>Stores the scripts' function that closes a window, given its name and index.</summary>
    public static void SetRemoveWindowFunc(Callback<string, int>? func) => luaRemoveWindowFunc = func;

    public static void LuaRemoveWindow(string name, int idx) => luaRemoveWindowFunc?.Invoke(name, idx);

    static ViewBase? ViewAbove(Transform? trans) => trans.OrNull()?.SceneObject.GetAbove<ViewBase>(activeOnly: false);
}
