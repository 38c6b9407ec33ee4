namespace Engine.Content;

/// <summary>Where the bytes of assets come from: a folder on the disk, or a bundle. Any thread may read.</summary>
interface IAssetSource
{
    /// <summary>The paths of all files, with "/" and ending, sorted ordinally.</summary>
    IReadOnlyList<string> Names { get; }

    byte[] Read(string name);

    /// <summary>The file's location, for messages.</summary>
    string Describe(string name);
}
