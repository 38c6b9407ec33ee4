namespace Protocol.Files;

/// A file that is written whole or not at all: its content goes to a neighbour, which takes the old file's place at Commit.
/// Without that, as after a full disk or a crash, the old file stays as it was.
public sealed class WholeFile : IDisposable
{
    readonly string _path;
    readonly string _neighbour;
    bool _committed;

    public WholeFile(string path)
    {
        _path = Fence.Writing(path);
        _neighbour = path + ".new";
        // Nobody else can open the neighbour meanwhile, so of two writers one fails.
        Stream = new FileStream(_neighbour, FileMode.Create, FileAccess.Write, FileShare.None);
    }

    public Stream Stream { get; }

    public static void Write(string path, ReadOnlySpan<byte> content)
    {
        using var file = new WholeFile(path);
        file.Stream.Write(content);
        file.Commit();
    }

    /// For files that are better missing than old: after a failure there is none at the path.
    public static void WriteOrRemove(string path, Action<Stream> fill)
    {
        using var file = new WholeFile(path);
        try
        {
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
                // The first failure tells more.
            }
            throw;
        }
    }

    public void Commit()
    {
        Stream.Dispose();
        File.Move(_neighbour, _path, overwrite: true);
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
        }
    }
}
