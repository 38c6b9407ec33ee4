namespace Engine;

/// <summary>The program's folders. Set at start-up; readable from any thread.</summary>
public static class Folders
{
    const UnixFileMode PrivateFile = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    /// <summary>Shipped files: scenes, resources, tables. Never written to.</summary>
    public static string Content { get; private set; } = FindContent();

    /// <summary>The folder for data that the client keeps between runs.</summary>
    public static string Data { get; private set; } = "";

    /// <summary>The folder for temporary files. It may be emptied between runs.</summary>
    public static string Temporary { get; private set; } = "";

    internal static void Set(string? content, string? data)
    {
        Content = Path.GetFullPath(content ?? FindContent());
        Data = CreateData(data);
        Temporary = CreateTemporary(Data);
    }

    /// <summary>The full path of a data folder. Null means "data" beside the content folder.</summary>
    public static string DataPath(string? data) => Path.GetFullPath(data ?? Path.Combine(Content, "..", "data"));

    /// <summary>Creates a data folder and returns its full path.</summary>
    public static string CreateData(string? data) => CreatePrivate(DataPath(data));

    /// <summary>Creates the folder for temporary files in a data folder.</summary>
    public static string CreateTemporary(string data) => CreatePrivate(Path.Combine(data, "temporary"));

    /// <summary>
    /// Creates a folder for account data, which other users of the machine must not read. One that exists keeps its rights, since it may be
    /// somebody's home: what is secret needs private files, too.
    /// </summary>
    public static string CreatePrivate(string folder) => (OperatingSystem.IsWindows()
        ? Directory.CreateDirectory(folder)
        : Directory.CreateDirectory(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute)).FullName;

    /// <summary>
    /// Keeps the machine's other users from reading a file. One that belongs to somebody else, or lies on a file system without rights,
    /// stays as it is.
    /// </summary>
    public static void MakePrivate(string file)
    {
        if (OperatingSystem.IsWindows()) return;
        try
        {
            File.SetUnixFileMode(file, PrivateFile);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
        }
    }

    /// <summary>Adds text to the end of a file that only its owner reads, also if it was made otherwise.</summary>
    public static void AppendPrivately(string file, string text)
    {
        var options = new FileStreamOptions { Mode = FileMode.Append, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = PrivateFile;
        if (File.Exists(file)) MakePrivate(file);
        using var writer = new StreamWriter(file, options);
        writer.Write(text);
    }

    /// <summary>
    /// A folder's files, without hidden ones: editors keep some beside an open file, and a Mac leaves ._NAME beside each file in an archive
    /// or on another system's disk.
    /// </summary>
    public static IEnumerable<string> FilesIn(string folder, string pattern, SearchOption reach = SearchOption.TopDirectoryOnly) =>
        Directory.EnumerateFiles(folder, pattern, reach).Where(static path => !Path.GetFileName(path).StartsWith('.'));

    /// <summary>Restores the default content folder, for code that reads it between two runs in one process.</summary>
    internal static void Reset() => Content = FindContent();

    /// <summary>
    /// Searches the program's folder and its ancestors for "content". It must contain "scenes", because builds copy a
    /// partial content folder beside the program.
    /// </summary>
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
