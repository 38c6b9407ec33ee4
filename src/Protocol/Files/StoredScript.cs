using System.Runtime.InteropServices;

namespace Protocol.Files;

/// A script module as it lies on the device: a zip with one file, scrambled with the length of the stored file's own name.
public static class StoredScript
{
    /// The whole file, for a module that will be installed under the name given.
    public static byte[] Pack(ReadOnlySpan<byte> module, string fileName)
    {
        byte[] content = module.ToArray();
        Scramble(content, FileNames.Installed(fileName));
        return Wrap(content);
    }

    public static byte[] Wrap(byte[] scrambled) => Archive.Pack([new("main.bytes", scrambled)]);

    /// Doing it twice gives the input back.
    public static void Scramble(Span<byte> bytes, string fileName)
    {
        byte key = (byte)fileName.Length;
        ulong wideKey = key * 0x0101010101010101UL;
        foreach (ref ulong eight in MemoryMarshal.Cast<byte, ulong>(bytes)) eight ^= wideKey;
        foreach (ref byte one in bytes[(bytes.Length & ~7)..]) one ^= key;
    }
}
