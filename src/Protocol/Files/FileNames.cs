namespace Protocol.Files;

public static class FileNames
{
    /// What stands behind the last "/" or "\".
    public static string Last(string path) => path[(path.LastIndexOfAny(['/', '\\']) + 1)..];

    /// Downloads are called "name---version" until they are installed as "name".
    public static string Installed(string fileName) =>
        fileName.Split("---", StringSplitOptions.RemoveEmptyEntries) is [var first, ..] ? first : fileName;
}
