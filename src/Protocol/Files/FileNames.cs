namespace Protocol.Files;

public static class FileNames
{
    /// <summary>What stands behind the last "/" or "\".</summary>
    public static string Last(string path) => path[(path.LastIndexOfAny(['/', '\\']) + 1)..];

    /// <summary>Downloads are called "name---version" until they are installed as "name".</summary>
    public static string Installed(string fileName) =>
        fileName.Split("---", StringSplitOptions.RemoveEmptyEntries) is [var first, ..] ? first : fileName;
}
