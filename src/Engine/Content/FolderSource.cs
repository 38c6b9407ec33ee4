namespace Engine.Content;

/// <summary>The files in and below a folder on the disk. A missing folder counts as empty.</summary>
sealed class FolderSource(string folder) : IAssetSource
{
    public IReadOnlyList<string> Names { get; } = Directory.Exists(folder)
        ? [.. Directory.EnumerateFiles(folder, "*",
            SearchOption.AllDirectories).Select(f => Path.GetRelativePath(folder, f).Replace('\\', '/')).Order(StringComparer.Ordinal)]
        : [];

    public byte[] Read(string name) =>
        Names.Contains(name) ? File.ReadAllBytes(Describe(name)) : throw new FileNotFoundException($"There is no '{Describe(name)}'");

    public string Describe(string name) => Path.Combine(folder, name);
}
