namespace Packer.Making;

/// <summary>
/// Turns one kind of source, a file or a folder, into the files that the client reads. A maker gives the same bytes for the same
/// source, may run on several threads at once, and reports a mistake in the source as a FormatException.
/// </summary>
/// <param name="Source">The ending of the source's name, such as ".svg"; for a maker in Makers.Folders, a path below the content.</param>
sealed record Maker(string Source, Action<Job> Make)
{
    /// <summary>The package that receives the files of a maker in Makers.Folders.</summary>
    public string Package { get; init; } = "";

    /// <summary>
    /// Cached files are made anew when this text changes. Edits of the packer's own code do that anyway;
    /// a maker whose result depends on another assembly puts that assembly's version here.
    /// </summary>
    public string Version => GetVersion();

    /// <summary>Asked for only when such a source is made, since most versions take a while to find out.</summary>
    public Func<string> GetVersion { get; init; } = static () => "";

    /// <summary>How long it takes, in sources of the usual kinds. The progress that a waiting player sees counts with it.</summary>
    public int Work { get; init; } = 1;

    public static string VersionOf<T>() => typeof(T).Module.ModuleVersionId.ToString();
}
