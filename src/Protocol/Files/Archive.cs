using System.Buffers;
using System.IO.Compression;
using System.IO.Hashing;

namespace Protocol.Files;

/// <summary>
/// Zip archives. Each content is checked against its check sum, which the library doesn't do.
/// All failures come out: InvalidDataException for a damaged archive, IOException from the file that is written.
/// </summary>
public static class Archive
{
    /// <summary>The format's earliest: equal contents give equal archives.</summary>
    static readonly DateTimeOffset s_noDate = new(1980, 1, 1, 0, 0, 0, TimeSpan.Zero);

    /// <summary>The content of the first file; none when there are only folders.</summary>
    public static byte[]? ReadFirst(Stream source)
    {
        using var archive = new ZipArchive(source);
        return First(archive) is { } entry ? Read(entry) : null;
    }

    /// <summary>The same into an array of the caller's, which must be large enough. Returns the length; -1 when there is no file.</summary>
    public static int ReadFirst(Stream source, byte[] target)
    {
        using var archive = new ZipArchive(source);
        if (First(archive) is not { } entry) return -1;
        if (entry.Length > target.Length) throw new InvalidDataException($"The content of {entry.Length} bytes is larger than the buffer.");
        var content = new MemoryStream(target);
        Copy(entry, content);
        return (int)content.Position;
    }

    /// <summary>Writes the first file to a path. False when there is none.</summary>
    public static bool ExtractFirst(Stream source, string path)
    {
        using var archive = new ZipArchive(source);
        if (First(archive) is not { } entry) return false;
        Extract(entry, path);
        return true;
    }

    /// <summary>The content of the file with that name.</summary>
    public static byte[] Read(Stream source, string name)
    {
        using var archive = new ZipArchive(source);
        return Read(archive.GetEntry(name) ?? throw new InvalidDataException($"The archive holds no {name}."));
    }

    public static byte[] Read(ZipArchiveEntry entry)
    {
        // The stated length may be a lie: beyond a megabyte the array grows with what really comes.
        var content = new MemoryStream((int)Math.Min(entry.Length, 1 << 20));
        Copy(entry, content);
        return content.Length == content.Capacity ? content.GetBuffer() : content.ToArray();
    }

    /// <summary>After a failure there is no file at the path.</summary>
    public static void Extract(ZipArchiveEntry entry, string path) => WholeFile.WriteOrRemove(path, file => Copy(entry, file), flush: false);

    public static bool IsFile(ZipArchiveEntry entry) => !entry.FullName.EndsWith('/') && !entry.FullName.EndsWith('\\');

    /// <param name="isStored">Tells, by its name, whether a file is compressed already and goes in as it is.</param>
    public static byte[] Pack(IEnumerable<KeyValuePair<string, byte[]>> files, Predicate<string>? isStored = null)
    {
        var packed = new MemoryStream();
        using (var archive = new ZipArchive(packed, ZipArchiveMode.Create))
        {
            foreach (var (name, content) in files)
            {
                var entry = archive.CreateEntry(name, isStored?.Invoke(name) == true ? CompressionLevel.NoCompression : CompressionLevel.SmallestSize);
                entry.LastWriteTime = s_noDate;
                using var stream = entry.Open();
                stream.Write(content);
            }
        }
        return packed.ToArray();
    }

    static ZipArchiveEntry? First(ZipArchive archive)
    {
        foreach (var entry in archive.Entries)
        {
            if (IsFile(entry)) return entry;
        }
        return null;
    }

    static void Copy(ZipArchiveEntry entry, Stream target)
    {
        byte[] chunk = ArrayPool<byte>.Shared.Rent(1 << 14);
        try
        {
            var sum = new Crc32();
            using var content = entry.Open();
            for (int count; (count = content.Read(chunk)) > 0;)
            {
                sum.Append(chunk.AsSpan(0, count));
                target.Write(chunk, 0, count);
            }
            if (sum.GetCurrentHashAsUInt32() != entry.Crc32) throw new InvalidDataException($"The content of {entry.FullName} is damaged.");
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(chunk);
        }
    }
}
