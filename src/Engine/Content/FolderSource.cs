namespace Engine.Content;

/// <summary>The files in and below a folder on the disk. A missing folder counts as empty.</summary>
sealed class FolderSource(string folder) : IAssetSource
{
    public IReadOnlyList<string> Names { get; } = NamesIn(folder);

    public byte[] Read(string name) =>
        Names.Contains(name) ? File.ReadAllBytes(Describe(name)) : throw new FileNotFoundException($"There is no '{Describe(name)}'");

    public string Describe(string name) => Path.Combine(folder, name);

    static string[] NamesIn(string folder)
    {
        if (!Directory.Exists(folder)) return [];
        var paths = Folders.FilesIn(folder, "*", SearchOption.AllDirectories);
        return [.. paths.Select(path => Path.GetRelativePath(folder, path).Replace('\\', '/')).Order(StringComparer.Ordinal)];
    }
}
