namespace Engine.Videos;

/// <summary>
/// Keeps the facts of the film that was prepared last, for as long as a player holds them. So a second player of the same film needn't
/// wait until its file is probed and its sound is decoded. Thread-safe.
/// </summary>
static class FilmMemory
{
    static Film? s_last;

    /// <summary>The facts must be those of the film in its own size.</summary>
    public static void Keep(string path, FilmFacts facts) => s_last = new Film(path, File.GetLastWriteTimeUtc(path), new(facts));

    /// <summary>Null if the film isn't known, or has changed.</summary>
    public static FilmFacts? Recall(string path) =>
        s_last is { } last && last.Path == path && last.Written == File.GetLastWriteTimeUtc(path) && last.Facts.TryGetTarget(out var facts)
            ? facts
            : null;

    sealed record Film(string Path, DateTime Written, WeakReference<FilmFacts> Facts);
}
