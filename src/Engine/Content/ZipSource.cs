using System.IO.Compression;
using System.IO.Hashing;

namespace Engine.Content;

/// <summary>The entries of a ZIP file. The constructor reads only its directory, and takes over the stream.</summary>
sealed class ZipSource : IAssetSource, IDisposable
{
    /// <summary>Deflate can't pack tighter than this, so an entry that claims more is damaged.</summary>
    const int GreatestRatio = 1032;
    const int LargestEntry = 512 << 20;         // bytes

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

    public byte[] Read(string name)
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

    /// <summary>Copies an entry into memory, so that it can still be read after the file was closed.</summary>
    public void Keep(string name)
    {
        var bytes = Read(name);
        lock (_gate) _kept[name] = bytes;
    }

    public void Dispose()
    {
        lock (_gate) _zip.Dispose();
    }
}
