namespace Protocol.Files;

/// <summary>
/// Confines the file functions that scripts share with the client to the client's folders. A phone does that by itself; on a desktop,
/// a downloaded script could otherwise overwrite any of the player's files. Until Set is called, as in tools, every path is allowed.
/// </summary>
public static class Fence
{
    /// <summary>More symbolic links than this in one path are taken for a loop.</summary>
    const int MostLinks = 40;

    static string[] s_read = [], s_write = [];

    internal static bool IsSet => s_write.Length > 0;

    public static void Set(string readOnly, string writable)
    {
        s_write = [Path.TrimEndingDirectorySeparator(Path.GetFullPath(writable))];
        s_read = [Path.TrimEndingDirectorySeparator(Path.GetFullPath(readOnly)), .. s_write];
    }

    /// <summary>Adds a folder that may be read. Call it after Set.</summary>
    public static void AllowReading(string folder) => s_read = [.. s_read, Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder))];

    public static void Clear()
    {
        s_read = [];
        s_write = [];
    }

    /// <summary>Returns the path if it may be read, and throws UnauthorizedAccessException otherwise.</summary>
    public static string Reading(string path) => Check(path, s_read);

    /// <summary>Returns the path if it may be written, and throws UnauthorizedAccessException otherwise.</summary>
    public static string Writing(string path) => Check(path, s_write);

    /// <summary>
    /// False for every path outside the fence, without asking the file system: a path may name another machine, and a mere look
    /// would send it the player's credentials.
    /// </summary>
    public static bool HasFile(string? path) => MayLookAt(path) && File.Exists(path);

    public static bool HasFolder(string? path) => MayLookAt(path) && Directory.Exists(path);

    static bool MayLookAt(string? path) => !string.IsNullOrEmpty(path) && !path.Contains('\0') && IsAllowed(path, s_read);

    static string Check(string path, string[] folders) =>
        IsAllowed(path, folders) ? path : throw new UnauthorizedAccessException($"{path} lies outside the client's folders.");

    /// <summary>A path must lie in one of the folders both as it is written and with its symbolic links resolved.</summary>
    static bool IsAllowed(string path, string[] folders)
    {
        if (folders.Length == 0) return true;
        var full = Path.GetFullPath(path);
        if (Array.Find(folders, folder => Contains(folder, full)) is not { } home) return false;
        if (!HasLinkBelow(home, full)) return true;
        // The folders themselves may be reached through links, so both sides are resolved.
        return Resolve(full) is { } real
            && Array.Exists(folders, folder => Resolve(folder) is { } realFolder && Contains(realFolder, real));
    }

    static bool Contains(string folder, string path) =>
        path.StartsWith(folder, StringComparison.Ordinal)
            && (path.Length == folder.Length || path[folder.Length] == Path.DirectorySeparatorChar);

    static bool HasLinkBelow(string folder, string path)
    {
        for (var at = path; at.Length > folder.Length; at = Path.GetDirectoryName(at)!)
        {
            if (LinkTarget(at) != null) return true;
        }
        return false;
    }

    /// <summary>
    /// Follows the links in a full path as the operating system would, also to files that don't exist yet. Null for a loop.
    /// </summary>
    static string? Resolve(string path)
    {
        var names = new Stack<string>();
        var resolved = "";
        Follow(path);
        for (var links = 0; names.TryPop(out var name);)
        {
            var next = Path.GetFullPath(Path.Join(resolved, name));
            if (LinkTarget(next) is not { } target) resolved = next;
            else if (++links > MostLinks) return null;
            else Follow(target);
        }
        return resolved;

        void Follow(string target)
        {
            var root = Path.GetPathRoot(target) ?? "";
            if (root.Length > 0) resolved = root;
            var parts = target[root.Length..].Split([Path.DirectorySeparatorChar, Path.AltDirectorySeparatorChar],
                StringSplitOptions.RemoveEmptyEntries);
            for (var i = parts.Length - 1; i >= 0; i--) names.Push(parts[i]);
        }
    }

    static string? LinkTarget(string path) => new FileInfo(path).LinkTarget;
}
