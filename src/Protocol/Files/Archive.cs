using System.Buffers;
using System.IO.Compression;
using System.IO.Hashing;

namespace Protocol.Files;

/// <summary>
/// Zip archives. It verifies each entry's CRC, which ZipArchive doesn't do. A damaged archive throws
/// InvalidDataException, and a failed write IOException.
/// </summary>
public static class Archive
{
    /// <summary>
    /// The most bytes that one file may unpack to, and all files of an archive together. A megabyte could otherwise fill the disk.
    /// </summary>
    public const long LargestFile = 512L << 20, LargestTotal = 2L << 30;

    /// <summary>The earliest date that zip allows. A fixed date makes equal contents give equal archives.</summary>
    static readonly DateTimeOffset s_noDate = new(1980, 1, 1, 0, 0, 0, TimeSpan.Zero);

    /// <summary>Opens an archive for reading. It throws for one that says it holds more than it may, before anything is unpacked.</summary>
    public static ZipArchive Open(Stream source)
    {
        var archive = new ZipArchive(source);
        try
        {
            long total = 0;
            foreach (var entry in archive.Entries)
            {
                total += entry.Length;
                if (entry.Length > LargestFile || total > LargestTotal)
                    throw new InvalidDataException(
                        $"{entry.FullName} is too large: a file may take {LargestFile} bytes, and all {LargestTotal}.");
            }
            return archive;
        }
        catch
        {
            archive.Dispose();
            throw;
        }
    }

    /// <summary>The content of the first file, or null if the archive has only folders.</summary>
    public static byte[]? ReadFirst(Stream source)
    {
        using var archive = Open(source);
        return First(archive) is { } entry ? Read(entry) : null;
    }

    /// <summary>
    /// Reads the first file into the caller's array, which must be large enough. Returns the length, or -1 if there is no file.
    /// </summary>
    public static int ReadFirst(Stream source, byte[] target)
    {
        using var archive = Open(source);
        if (First(archive) is not { } entry) return -1;
        if (entry.Length > target.Length) throw new InvalidDataException($"The content of {entry.Length} bytes is larger than the buffer.");
        var content = new MemoryStream(target);
        Copy(entry, content);
        return (int)content.Position;
    }

    /// <summary>Extracts the first file to a path. Returns false if the archive has no file.</summary>
    public static bool ExtractFirst(Stream source, string path)
    {
        using var archive = Open(source);
        if (First(archive) is not { } entry) return false;
        Extract(entry, path);
        return true;
    }

    /// <summary>The content of the file with that name.</summary>
    public static byte[] Read(Stream source, string name)
    {
        using var archive = Open(source);
        return Read(archive.GetEntry(name) ?? throw new InvalidDataException($"The archive holds no {name}."));
    }

    public static byte[] Read(ZipArchiveEntry entry)
    {
        // Don't trust the stated length: preallocate at most a megabyte, and grow with the actual data.
        var content = new MemoryStream((int)Math.Min(entry.Length, 1 << 20));
        Copy(entry, content);
        return content.Length == content.Capacity ? content.GetBuffer() : content.ToArray();
    }

    /// <summary>Extracts an entry. If that fails, no file is left at the path.</summary>
    public static void Extract(ZipArchiveEntry entry, string path) =>
        WholeFile.WriteOrRemove(path, file => Copy(entry, file), flush: false);

    public static bool IsFile(ZipArchiveEntry entry) => !entry.FullName.EndsWith('/') && !entry.FullName.EndsWith('\\');

    /// <param name="isStored">Tells, by its name, whether a file is compressed already and goes in as it is.</param>
    public static byte[] Pack(IEnumerable<KeyValuePair<string, byte[]>> files, Predicate<string>? isStored = null)
    {
        var packed = new MemoryStream();
        using (var archive = new ZipArchive(packed, ZipArchiveMode.Create))
        {
            foreach (var (name, content) in files)
            {
                var entry = archive.CreateEntry(name,
                    isStored?.Invoke(name) == true ? CompressionLevel.NoCompression : CompressionLevel.SmallestSize);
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
        var chunk = ArrayPool<byte>.Shared.Rent(1 << 14);
        try
        {
            var sum = new Crc32();
            using var content = entry.Open();
            long length = 0;
            int count;
            while ((count = content.Read(chunk)) > 0)
            {
                sum.Append(chunk.AsSpan(0, count));
                target.Write(chunk, 0, count);
                length += count;
            }
            // The length counts too: zeros over the CRC and the compressed size read as a valid empty file.
            if (sum.GetCurrentHashAsUInt32() != entry.Crc32 || length != entry.Length)
                throw new InvalidDataException($"The content of {entry.FullName} is damaged.");
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(chunk);
        }
    }
}
