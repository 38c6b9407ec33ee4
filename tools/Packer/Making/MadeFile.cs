using System.Security.Cryptography;

namespace Packer.Making;

/// <summary>A file as the client will read it: a maker's result in the cache, or a plain file of the content.</summary>
/// <param name="Name">The path below the folder that was asked for, with "/".</param>
/// <param name="Source">The full path of what it was made of, for messages.</param>
/// <param name="Path">Where its bytes lie.</param>
sealed record MadeFile(string Name, string Source, string Path, int Size, string Md5)
{
    /// <summary>The inputs of the job that made it.</summary>
    public Dictionary<string, string> Inputs { get; init; } = [];

    bool IsCached => Path != Source;

    public static MadeFile Plain(string path)
    {
        using var file = File.OpenRead(path);
        return new(System.IO.Path.GetFileName(path), path, path, checked((int)file.Length), Convert.ToHexStringLower(MD5.HashData(file)));
    }

    public static string Md5Of(ReadOnlySpan<byte> bytes) => Convert.ToHexStringLower(MD5.HashData(bytes));

    /// <summary>Reads a file that others may replace or delete meanwhile, which Windows otherwise forbids them.</summary>
    public static byte[] ReadShared(string path)
    {
        using var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete, bufferSize: 0);
        var bytes = new byte[file.Length];
        file.ReadExactly(bytes);
        return bytes;
    }

    public byte[] Read()
    {
        var bytes = ReadShared(Path);
        if (Md5Of(bytes) == Md5) return bytes;
        if (!IsCached) throw new OutdatedFileException($"{Path} changed while it was being packed: try again");
        File.Delete(Path);
        throw new OutdatedFileException($"{Source}: its result in the cache was damaged, and has been removed: try again");
    }
}
