using System.IO.Compression;
using System.Text;
using Libraries;
using Protocol.Files;

namespace Protocol.Ciphers;

/// <summary>
/// Encryption and compression for scripts. A static data file is a gzip stream passed through SetBytes. Read and write failures are
/// reported to OnLogTrack, and give false or null.
/// </summary>
public static class Coder
{
    const string ZipReadFault = "[CFileUtil.DecompressBytesByZipInternal]Decompress Error";
    const string GzipWriteFault = "[Coder.GzipWrite]Compress bytes error";

    static readonly RC4 _rc4 = new(Encoding.UTF8.GetBytes(Deployment.Current.PacketKey));

    /// <summary>The compressed form of no bytes. GZipStream writes nothing for them, which no reader accepts.</summary>
    static ReadOnlySpan<byte> EmptyStream => [0x1F, 0x8B, 8, 0, 0, 0, 0, 0, 0, 0xFF, 3, 0, 0, 0, 0, 0, 0, 0, 0, 0];

    public static Action<Exception, string>? OnLogTrack { get; set; }

    /// <summary>Encrypts or decrypts: the cipher is its own inverse.</summary>
    public static byte[] SetBytes(byte[] sourceBytes) => _rc4.EncryptByte(sourceBytes);

    /// <summary>Reads the first file of a zip archive.</summary>
    public static bool ZipRead(byte[] sourceBytes, ref byte[]? outBytes) =>
        Try(ZipReadFault, () => ReadZip(new MemoryStream(sourceBytes)), ref outBytes);

    public static bool ZipRead(string filePath, ref byte[]? outBytes) =>
        Try(ZipReadFault, () => ReadZip(File.OpenRead(Fence.Reading(filePath))), ref outBytes);

    public static bool GzipWrite(byte[] sourceBytes, string filePath)
    {
        byte[]? written = null;
        return Try(GzipWriteFault, () =>
        {
            var packed = Compress(sourceBytes);
            WholeFile.Write(filePath, packed);
            return packed;
        }, ref written);
    }

    public static bool GzipWrite(byte[] sourceBytes, ref byte[]? destBytes) =>
        Try(GzipWriteFault, () => Compress(sourceBytes), ref destBytes);

    /// <summary>Compresses with gzip. Throws on failure.</summary>
    public static byte[] Compress(byte[] data)
    {
        if (data.Length == 0) return EmptyStream.ToArray();
        var packed = new MemoryStream();
        using (var gzip = new GZipStream(packed, CompressionLevel.Optimal)) gzip.Write(data);
        return packed.ToArray();
    }

    public static byte[]? GzipRead(byte[] sourceBytes)
    {
        byte[]? content = null;
        GzipRead(sourceBytes, ref content);
        return content;
    }

    public static bool GzipRead(byte[] sourceBytes, ref byte[]? outBytes) =>
        Try("[Coder.GzipRead]Decompress by bytes error", () => ReadGzip(new MemoryStream(sourceBytes)), ref outBytes);

    public static bool GzipRead(string filePath, ref byte[]? outBytes) =>
        Try("[Coder.GzipRead]Decompress by filePath error", () => ReadGzip(File.OpenRead(Fence.Reading(filePath))), ref outBytes);

    static byte[] ReadZip(Stream source)
    {
        using (source) return Archive.ReadFirst(source) ?? throw new InvalidDataException("The archive holds no file.");
    }

    static byte[] ReadGzip(Stream source)
    {
        using var gzip = new GZipStream(source, CompressionMode.Decompress);
        var content = new BoundedMemory();
        gzip.CopyTo(content);               // unlike Read, it notices an input that ends too early
        return content.ToArray();
    }

    /// <summary>Takes no more than one file of an archive may hold.</summary>
    sealed class BoundedMemory : MemoryStream
    {
        public override void Write(byte[] buffer, int offset, int count)
        {
            if (Length + count > Archive.LargestFile)
                throw new InvalidDataException($"The content is larger than {Archive.LargestFile} bytes.");
            base.Write(buffer, offset, count);
        }
    }

    static bool Try(string fault, Func<byte[]> work, ref byte[]? result)
    {
        try
        {
            result = work();
            return true;
        }
        catch (Exception error)
        {
            OnLogTrack?.Invoke(error, fault);
            result = null;
            return false;
        }
    }
}
