namespace Engine;

/// <summary>Where files lie. Set at the program's start; readable from any thread.</summary>
public static class Folders
{
    /// <summary>Shipped files: scenes, resources, tables. Never written to.</summary>
    public static string Content { get; private set; } = FindContent();

    /// <summary>What the client keeps from run to run.</summary>
    public static string Data { get; private set; } = "";

    /// <summary>May be emptied between runs.</summary>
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

    /// <summary>For whatever asks between two runs in one process.</summary>
    internal static void Reset() => Content = FindContent();

    /// <summary>Beside the program or beside a folder above it, as in the repo, where builds put single files of it beside the program.</summary>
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
