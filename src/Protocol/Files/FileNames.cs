namespace Protocol.Files;

public static class FileNames
{
    /// <summary>Stands between an asset's name and its parameter in an asset key.</summary>
    public const string KeySeparator = "---";

    /// <summary>Whether the text is the name of one file or folder, and can't lead to another place.</summary>
    public static bool IsPlain(string? name) => name is not (null or "" or "." or "..") && name.AsSpan().IndexOfAny('/', '\\', '\0') < 0;

    /// <summary>The part of the path after the last "/" or "\".</summary>
    public static string Last(string path) => path[(path.LastIndexOfAny(['/', '\\']) + 1)..];

    /// <summary>Downloads are called "name---version" until they are installed as "name".</summary>
    public static string Installed(string fileName) =>
        fileName.Split(KeySeparator, StringSplitOptions.RemoveEmptyEntries) is [var first, ..] ? first : fileName;
}
