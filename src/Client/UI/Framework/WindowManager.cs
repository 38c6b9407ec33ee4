using Engine.Objects;

namespace Client.UI.Framework;

/// <summary>The window manager of the older widget kit.</summary>
static class WindowManager
{
    /// <summary>The name of the window that holds the object, without "_uiwindow"; empty outside all windows.</summary>
    public static string GetWindowName(Transform? trans)
    {
        for (var at = trans; at != null; at = at.Parent)
            if (at.Name.EndsWith(ZVUIManager.WINDOW_END, StringComparison.Ordinal)) return at.Name.Replace(ZVUIManager.WINDOW_END, "");
        return "";
    }
}
