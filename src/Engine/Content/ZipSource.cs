using System.IO.Compression;
using System.IO.Hashing;

namespace Engine.Content;

/// <summary>The entries of a ZIP file. The constructor reads only its directory, and takes over the stream.</summary>
sealed class ZipSource : IAssetSource, IDisposable
{
    /// <summary>Deflate can't pack tighter than this, so an entry that claims more is damaged.</summary>
    const int GreatestRatio = 1032;
    const int LargestEntry = 512 << 20;         // bytes

    static int s_damagedReads;

    readonly Lock _gate = new();                // all entries are read through one stream
    readonly string _place;
    readonly ZipArchive _zip;
    readonly Dictionary<string, byte[]> _kept = [];

    /// <summary>Throws an InvalidDataException for a damaged file, and then closes the stream.</summary>
    public ZipSource(Stream stream, string place)
    {
        _place = place;
        try
        {
            _zip = new ZipArchive(stream, ZipArchiveMode.Read);
            Names = [.. _zip.Entries.Select(e => e.FullName).Where(n => !n.EndsWith('/')).Order(StringComparer.Ordinal)];
        }
        catch (Exception e)
        {
            stream.Dispose();
            throw new InvalidDataException($"The bundle '{place}' is damaged: {e.Message}", e);
        }
    }

    public IReadOnlyList<string> Names { get; }

    /// <summary>How many reads of any ZIP file have met damaged bytes in this process. Any thread may ask.</summary>
    public static int DamagedReads => Volatile.Read(ref s_damagedReads);

    public byte[] Read(string name)
    {
        try
        {
            return ReadChecked(name);
        }
        catch (Exception error) when (error is InvalidDataException or EndOfStreamException)
        {
            Interlocked.Increment(ref s_damagedReads);
            throw;
        }
    }

    byte[] ReadChecked(string name)
    {
        byte[] bytes;
        uint expected;
        lock (_gate)
        {
            if (_kept.TryGetValue(name, out var kept)) return kept;
            var entry = _zip.GetEntry(name) ?? throw new FileNotFoundException($"There is no '{Describe(name)}'");
            expected = entry.Crc32;
            using var stream = entry.Open();            // throws if the packed bytes don't lie within the file
            if (entry.Length > Math.Min(entry.CompressedLength * GreatestRatio, LargestEntry))
                throw new InvalidDataException($"It claims to have {entry.Length} bytes, packed into {entry.CompressedLength}");
            bytes = GC.AllocateUninitializedArray<byte>((int)entry.Length);
            stream.ReadExactly(bytes);
        }
        // ZipArchive doesn't verify check sums.
        return Crc32.HashToUInt32(bytes) == expected ? bytes : throw new InvalidDataException("Its check sum is wrong");
    }

    public string Describe(string name) => $"{_place}:{name}";

    /// <summary>Closes the file on a worker, once these entries have been copied into memory. They can be read at any time.</summary>
    public void CloseKeeping(string[] names) => Task.Run(() =>
    {
        using (this)
            foreach (var name in names) Keep(name);
    });

    /// <summary>Copies an entry into memory. A damaged one is left out.</summary>
    void Keep(string name)
    {
        try
        {
            var bytes = ReadChecked(name);
            lock (_gate) _kept[name] = bytes;
        }
        catch (Exception error) when (error is InvalidDataException or EndOfStreamException)
        {
            Log.Warning("content", $"'{Describe(name)}' is damaged, and can't be read again: {error.Message}");
        }
    }

    public void Dispose()
    {
        lock (_gate) _zip.Dispose();
    }
}
