using Protocol.Files;

namespace Packer.Publishing;

/// <summary>
/// The folder that is published into. It writes only what differs, and remembers which files are still wanted. A file's time is that of the
/// last publishing that wanted it.
/// Paths are relative, with "/". It writes no WholeFile, since a client in the same process confines those to its own folders.
/// </summary>
sealed class OutFolder(string root) : IDisposable
{
    readonly HashSet<string> _wanted = [];

    /// <summary>Keeps other publishers out until Dispose: they would share temporary names, and sweep away each other's files.</summary>
    readonly FileStream _lock = Lock(root);

    /// <summary>How many files were written or removed.</summary>
    public int Changes { get; private set; }

    public byte[]? Read(string path) => File.Exists(At(path)) ? File.ReadAllBytes(At(path)) : null;

    /// <summary>
    /// Marks the file as wanted, and tells whether it is there with this length. Enough for files whose name changes with their content.
    /// </summary>
    public bool Keep(string path, long size)
    {
        _wanted.Add(At(path));
        var file = new FileInfo(At(path));
        if (!file.Exists || file.Length != size) return false;
        file.LastWriteTimeUtc = DateTime.UtcNow;
        return true;
    }

    public void Write(string path, byte[] content)
    {
        if (Keep(path, content.Length) && content.AsSpan().SequenceEqual(Read(path))) return;
        var full = At(path);
        Directory.CreateDirectory(Path.GetDirectoryName(full)!);
        File.WriteAllBytes(full + ".new", content);
        WholeFile.Replace(full + ".new", full);
        Changes++;
    }

    /// <summary>
    /// Removes the files below a folder that nobody has asked for during this time, and the folders that are empty then.
    /// </summary>
    public void Sweep(string path, TimeSpan grace)
    {
        var folder = At(path);
        if (!Directory.Exists(folder)) return;
        foreach (var inner in Directory.GetDirectories(folder)) Sweep(inner, grace);
        var oldest = DateTime.UtcNow - grace;
        foreach (var file in Directory.GetFiles(folder).Where(file => !_wanted.Contains(file) && File.GetLastWriteTimeUtc(file) <= oldest))
        {
            File.Delete(file);
            Changes++;
        }
        if (!Directory.EnumerateFileSystemEntries(folder).Any()) Directory.Delete(folder);
    }

    public void Dispose() => _lock.Dispose();

    static FileStream Lock(string root)
    {
        var path = Path.Combine(Directory.CreateDirectory(root).FullName, ".lock");
        try
        {
            return new FileStream(path, FileMode.OpenOrCreate, FileAccess.Write, FileShare.None);
        }
        catch (IOException error) when (File.Exists(path))
        {
            throw new IOException($"Another packer is publishing into {root}; try again when it has ended", error);
        }
    }

    string At(string path) => Path.GetFullPath(Path.Combine(root, path));
}
