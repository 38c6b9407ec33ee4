namespace Protocol.Files;

/// <summary>
/// A file that is written whole or not at all: its content goes to a neighbour, which takes the old file's place at Commit.
/// Without that, as after a full disk or a crash, the old file stays as it was.
/// </summary>
public sealed class WholeFile : IDisposable
{
    /// <summary>Neighbours that are in use, from any thread.</summary>
    static readonly HashSet<string> s_taken = [];

    readonly string _path;
    readonly string _neighbour;
    bool _committed;

    public WholeFile(string path)
    {
        _path = Path.GetFullPath(Fence.Writing(path));
        _neighbour = TakeNeighbour();
        try
        {
            Stream = new FileStream(_neighbour, FileMode.Create, FileAccess.Write, FileShare.None);
        }
        catch
        {
            GiveNeighbourBack();
            throw;
        }
    }

    public Stream Stream { get; }

    public static void Write(string path, ReadOnlySpan<byte> content)
    {
        using var file = new WholeFile(path);
        file.Stream.Write(content);
        file.Commit();
    }

    /// <summary>For files that are better missing than old: after a failure there is none at the path.</summary>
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
            GiveNeighbourBack();
        }
    }

    /// <summary>Each of several writers has its own, and the last one to commit wins.</summary>
    string TakeNeighbour()
    {
        lock (s_taken)
        {
            string name = _path + ".new";
            while (!s_taken.Add(name)) name += "+";
            return name;
        }
    }

    void GiveNeighbourBack()
    {
        lock (s_taken) s_taken.Remove(_neighbour);
    }
}
