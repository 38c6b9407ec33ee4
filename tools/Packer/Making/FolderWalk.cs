namespace Packer.Making;

/// <summary>
/// Lists what lies in a folder at any depth, except hidden files and folders. Unlike the framework's search, it ends at symbolic links that
/// lead in a circle.
/// </summary>
static class FolderWalk
{
    const int Deepest = 24;

    public static IEnumerable<FileInfo> Files(string folder) => Entries(folder, static _ => true).OfType<FileInfo>();

    /// <summary>The files, and the folders that aren't entered, in the order of their names.</summary>
    public static IEnumerable<FileSystemInfo> Entries(string folder, Predicate<DirectoryInfo> enters) =>
        Below(new DirectoryInfo(folder), enters, depth: 0);

    static IEnumerable<FileSystemInfo> Below(DirectoryInfo folder, Predicate<DirectoryInfo> enters, int depth) => depth > Deepest
        ? throw new FormatException(
            $"{folder.FullName}: it lies more than {Deepest} folders deep; look for a symbolic link that leads in a circle")
        : folder.EnumerateFileSystemInfos().Where(static entry => !IsHidden(entry))
            .OrderBy(static entry => entry.Name, StringComparer.Ordinal)
            .SelectMany(entry => entry is DirectoryInfo inner && enters(inner) ? Below(inner, enters, depth + 1) : [entry]);

    /// <summary>Windows hides desktop.ini and the like by an attribute. Others do so by a dot, also in what they copy there.</summary>
    static bool IsHidden(FileSystemInfo entry) => entry.Name.StartsWith('.') || entry.Attributes.HasFlag(FileAttributes.Hidden);
}
