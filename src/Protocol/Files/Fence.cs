namespace Protocol.Files;

/// <summary>
/// Where the file functions may go that scripts share with the client. A phone confines them; on a desktop, a downloaded script
/// could otherwise write over any file of the player's. Without Set, as in tools, they go everywhere.
/// </summary>
public static class Fence
{
    static string[] s_read = [], s_write = [];

    public static void Set(string readOnly, string writable)
    {
        s_write = [Path.TrimEndingDirectorySeparator(Path.GetFullPath(writable))];
        s_read = [Path.TrimEndingDirectorySeparator(Path.GetFullPath(readOnly)), .. s_write];
    }

    public static void Clear() => s_read = s_write = [];

    /// <summary>Gives the path back, or raises UnauthorizedAccessException.</summary>
    public static string Reading(string path) => Check(path, s_read);

    public static string Writing(string path) => Check(path, s_write);

    /// <summary>Outside there is nothing. Only to look could be too much: a path may name another machine, which then asks who the player is.</summary>
    public static bool HasFile(string? path) => MayLookAt(path) && File.Exists(path);

    public static bool HasFolder(string? path) => MayLookAt(path) && Directory.Exists(path);

    /// <summary>Also what is no path at all is nowhere.</summary>
    static bool MayLookAt(string? path) => !string.IsNullOrEmpty(path) && !path.Contains('\0') && IsWithin(path, s_read);

    static string Check(string path, string[] folders) =>
        IsWithin(path, folders) ? path : throw new UnauthorizedAccessException($"{path} lies outside the client's folders.");

    static bool IsWithin(string path, string[] folders)
    {
        if (folders.Length == 0) return true;
        string full = Path.GetFullPath(path);
        foreach (string folder in folders)
        {
            if (full.StartsWith(folder, StringComparison.Ordinal) && (full.Length == folder.Length || full[folder.Length] == Path.DirectorySeparatorChar))
                return true;
        }
        return false;
    }
}
