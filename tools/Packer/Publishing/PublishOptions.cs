using Packer.Making;

namespace Packer.Publishing;

/// <summary>What is published, where to, and under which address the client will find it.</summary>
/// <param name="Content">The folder with "packages" and "packages.json".</param>
/// <param name="Out">The folder that a web server offers. A publisher that finds another one writing to it fails.</param>
/// <param name="Url">The web server's address, such as "http://127.0.0.1:18080".</param>
public sealed record PublishOptions(string Content, string Out, string Url)
{
    /// <summary>A folder laid out like the content. Its files replace those of the same name, and its rules come first.</summary>
    public string? Overlay { get; init; }

    /// <summary>The back-end environment's name, which the client looks for in the address.</summary>
    public string Environment { get; init; } = "dev";

    /// <summary>With 1, clients that are logged in reload when they hear of a changed package.</summary>
    public int ReloadFlag { get; init; }

    /// <summary>Whether a copy of every file comes with the client, so that it downloads only the lists of other versions.</summary>
    public bool ShipsAll { get; init; }

    /// <summary>
    /// How long a game may run and still find the files of the version that it began with. They go with the next publishing after that.
    /// </summary>
    public TimeSpan LongestGame { get => ShipsAll ? TimeSpan.Zero : field; init; } = TimeSpan.FromDays(14);

    /// <summary>Whether files that can't be made are left out with a warning, so that a tool starts in which they can be mended.</summary>
    public bool LeavesOutBroken { get; init; }

    /// <summary>Where made files are kept between runs.</summary>
    public string Cache { get; init; } = Workshop.CacheOf(Content);

    /// <summary>
    /// Where they go if the cache can't be written, as when it belongs to another user. Null is a place among the user's own files.
    /// </summary>
    public string? SpareCache { get; init; }

    public Action<string> Warn { get; init; } = static text => Console.Error.WriteLine($"warning: {text}");

    /// <summary>The content, then the overlay.</summary>
    internal string[] Layers => Overlay == null ? [Path.GetFullPath(Content)] : [Path.GetFullPath(Content), Path.GetFullPath(Overlay)];

    /// <summary>
    /// Where the client finds its built-in resources. A sample that is laid over the content also has those of its neighbour "shared".
    /// </summary>
    internal string[] ResourceFolders =>
        [.. Layers.Concat(Overlay == null ? [] : [Path.Combine(Overlay, "..", "shared")])
            .Select(layer => Path.Combine(layer, "resources"))];

    /// <summary>Hears how much of the work on the sources is done, and how much there is. Any thread may call it.</summary>
    public Action<int, int>? Progress { get; init; }

    // The meta names the web server. Lists of files only have paths on it, so that they stay the same if it moves to another port.

    internal string ArchivesUrl => $"{Url.TrimEnd('/')}/assets_{Environment}/pkg";

    internal string ArchivesBackupUrl => $"{Url.TrimEnd('/')}/backup_{Environment}/pkg";

    internal string FilesPath => $"{Root}/assets_{Environment}/file";

    internal string FilesBackupPath => $"{Root}/backup_{Environment}/file";

    string Root => new Uri(Url).AbsolutePath.TrimEnd('/');
}
