namespace Protocol.Files;

/// <summary>
/// A file that is written whole or not at all: the content goes to a temporary neighbour, which replaces the old file at Commit.
/// If Commit isn't reached, as after a full disk or a crash, the old file stays as it was.
/// </summary>
public sealed class WholeFile : IDisposable
{
    /// <summary>The temporary files that are being written, by any thread.</summary>
    static readonly HashSet<string> s_taken = [];

    readonly string _path;
    readonly string _neighbour;
    readonly bool _flush;
    bool _committed;

    /// <summary>
    /// With flush, Commit waits until the content is on the disk, so that a power cut leaves the old file or the new one. That costs
    /// milliseconds: pass false for what can be downloaded or made again.
    /// </summary>
    public WholeFile(string path, bool flush = true) : this(path, flush, Fence.Writing, isPrivate: Fence.IsSet) { }

    /// <param name="isPrivate">Whether other users of the machine must not read it, as is right for all that the client writes.</param>
    internal WholeFile(string path, bool flush, Func<string, string> check, bool isPrivate)
    {
        _path = Path.GetFullPath(check(path));
        if (Directory.Exists(_path)) throw new IOException($"{path} is a folder and can't be written as a file.");
        _flush = flush;
        _neighbour = TakeNeighbour();
        try
        {
            var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write, Share = FileShare.None };
            if (isPrivate && !OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
            Stream = new FileStream(check(_neighbour), options);
        }
        catch
        {
            GiveNeighbourBack();
            throw;
        }
    }

    public Stream Stream { get; }

    /// <summary>
    /// The file's time, in place of that of its last write. Set it when all content is written. Some file systems can't do that, or only
    /// for the owner, who is somebody else in many network folders. The file keeps its own time there.
    /// </summary>
    internal DateTime Time
    {
        set
        {
            Stream.Flush();
            try
            {
                File.SetLastWriteTimeUtc(((FileStream)Stream).SafeFileHandle, value);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
            }
        }
    }

    public static void Write(string path, ReadOnlySpan<byte> content, bool flush = true)
    {
        using var file = new WholeFile(path, flush);
        file.Stream.Write(content);
        file.Commit();
    }

    /// <summary>Writes outside the fence too. For developers' tools, with paths that no script or server has a say in.</summary>
    public static void WriteUnfenced(string path, ReadOnlySpan<byte> content, bool isPrivate = false)
    {
        using var file = new WholeFile(path, flush: true, static path => path, isPrivate);
        file.Stream.Write(content);
        file.Commit();
    }

    /// <summary>Writes a file that is better missing than outdated: if the write fails, the old file is deleted too.</summary>
    public static void WriteOrRemove(string path, Action<Stream> fill, bool flush = true)
    {
        Fence.Writing(path);                // what may not be written isn't deleted either
        try
        {
            using var file = new WholeFile(path, flush);
            fill(file.Stream);
            file.Commit();
        }
        catch
        {
            try
            {
                File.Delete(path);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // Rethrow the original exception, which is the more informative one.
            }
            throw;
        }
    }

    /// <summary>Moves a file that was written otherwise into its place, also over an old one.</summary>
    public static void Replace(string source, string target) => FileMove.Replace(source, target);

    public void Commit()
    {
        if (_flush) ((FileStream)Stream).Flush(flushToDisk: true);
        Stream.Dispose();
        FileMove.Replace(_neighbour, _path);
        _committed = true;
    }

    public void Dispose()
    {
        try
        {
            Stream.Dispose();
        }
        finally
        {
            if (!_committed) File.Delete(_neighbour);
            GiveNeighbourBack();
        }
    }

    /// <summary>Writers of the same path each get their own temporary file, and the last one to commit wins.</summary>
    string TakeNeighbour()
    {
        lock (s_taken)
        {
            var name = _path + ".new";
            while (!s_taken.Add(name)) name += "+";
            return name;
        }
    }

    void GiveNeighbourBack()
    {
        lock (s_taken) s_taken.Remove(_neighbour);
    }
}
