using Client.UI.Framework;
using Client.UI.Framework.Views;
using Engine.Objects;
using ObjectCallback = Client.Common.Callback<Engine.Objects.EngineObject?>;
using PlacedCallback = Client.Common.Callback<object?, Engine.Objects.Transform?>;
using PreloadCallback = Client.Common.Callback<object?>;

namespace Client.Resources.Pools;

// The windows of scripts.
sealed partial class ResMgr
{
    /// <summary>
    /// Opens a window as the last child of the parent. If its bundle must be downloaded first, the callback is called
    /// twice: with null at once, and with the window later.
    /// </summary>
    public static void LoadView(string path, PlacedCallback? call_back, object? param, SceneObject? parent)
    {
        var isPlaced = false;
        LoadFrom(POOL_TYPE.View, StringToLower(path), obj =>
        {
            if (AsTemplate(obj, path) is not { } template) return;
            var window = AddChild(POOL_TYPE.View, path, parent.OrNull(), template);
            window.Name = template.Name;
            window.GetOrAdd<ZVUIWindow>().SetSiblingIndex(-1);
            window.GetOrAdd<ViewBaseLua>();
            isPlaced = true;
            call_back?.Invoke(param, window.Transform);
        });
        if (!isPlaced) call_back?.Invoke(param, null);
    }

    /// <summary>
    /// Another template of a window's bundle, such as the row of a list. The callback runs at once,
    /// with null if it isn't on the device yet.
    /// </summary>
    public static EngineObject? LoadViewItem(string viewName, string itemName, ObjectCallback? callback = null)
    {
        var path = StringToLower(Join(Join(s_pool_dic[POOL_TYPE.View].m_pkg_name, "/View/"), viewName));
        var item = LoadFrom(POOL_TYPE.View, path, asset_name: Join(Join(viewName, "/"), itemName));
        callback?.Invoke(item);
        return item;
    }

    public static void PreLoadViewAsyn(string path, PreloadCallback? call_back, object? param = null) =>
        PreLoadAsset(POOL_TYPE.View, path, call_back, param);
}
