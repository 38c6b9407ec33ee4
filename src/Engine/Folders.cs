namespace Engine;

/// Where files lie. Set at the program's start; readable from any thread.
public static class Folders
{
    /// Shipped files: scenes, resources, tables. Never written to.
    public static string Content { get; private set; } = FindContent();

    /// What the client keeps from run to run.
    public static string Data { get; private set; } = "";

    /// May be emptied between runs.
    public static string Temporary { get; private set; } = "";

    internal static void Set(string? content, string? data)
    {
        Content = Path.GetFullPath(content ?? FindContent());
        Data = Path.GetFullPath(data ?? Path.Combine(Content, "..", "data"));
        Temporary = Path.Combine(Data, "temporary");
        // It holds the player's account, so only the owner may look in.
        if (!OperatingSystem.IsWindows()) Directory.CreateDirectory(Data, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        Directory.CreateDirectory(Temporary);
    }

    /// For whatever asks between two runs in one process.
    internal static void Reset() => Content = FindContent();

    /// Beside the program or beside a folder above it, as in the repo, where builds put single files of it beside the program.
    static string FindContent()
    {
        var start = AppContext.BaseDirectory;
        for (var at = new DirectoryInfo(start); at != null; at = at.Parent)
        {
            var folder = Path.Combine(at.FullName, "content");
            if (Directory.Exists(Path.Combine(folder, "scenes"))) return folder;
        }
        return Path.Combine(start, "content");
    }
}
