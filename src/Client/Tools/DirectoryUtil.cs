using Client.Diagnostics;
using Engine;
using Protocol.Files;

namespace Client.Tools;

static class DirectoryUtil
{
    /// <summary>Shows one of the client's folders in the system's file browser. Any other path counts as missing.</summary>
    public static void OpenDirectory(string? path)
    {
        if (string.IsNullOrEmpty(path)) return;
        if (!Fence.HasFolder(path)) Debuger.LogError("No Directory: " + path);
        else if (!Host.Window.OpenAddress(AddressOf(Path.GetFullPath(path))))
            Log.Info("app", $"There is no program here that shows the folder '{path}'");
    }

    /// <summary>Each name is escaped, so that one such as "%2e%2e" can't lead elsewhere.</summary>
    static string AddressOf(string folder)
    {
        var root = Path.GetPathRoot(folder)!;
        var names = folder[root.Length..].Split(Path.DirectorySeparatorChar, StringSplitOptions.RemoveEmptyEntries);
        return new Uri(root).AbsoluteUri + string.Concat(names.Select(name => Uri.EscapeDataString(name) + "/"));
    }
}
