using System.Numerics;
using System.Runtime.InteropServices;

namespace Protocol.Files;

/// <summary>The on-device format of a script module: a zip with one entry, XORed with the length of the stored file's name.</summary>
public static class StoredScript
{
    /// <summary>Builds the stored file for a module that will be installed under this name.</summary>
    public static byte[] Pack(ReadOnlySpan<byte> module, string fileName)
    {
        var content = module.ToArray();
        Scramble(content, FileNames.Installed(fileName));
        return Wrap(content);
    }

    public static byte[] Wrap(byte[] scrambled) => Archive.Pack([new("main.bytes", scrambled)]);

    /// <summary>Scrambles or unscrambles in place.</summary>
    public static void Scramble(Span<byte> bytes, string fileName)
    {
        var key = (byte)fileName.Length;
        var wide = MemoryMarshal.Cast<byte, Vector<byte>>(bytes);
        for (var n = 0; n < wide.Length; n++) wide[n] ^= new Vector<byte>(key);
        foreach (ref var one in bytes[(wide.Length * Vector<byte>.Count)..]) one ^= key;
    }
}
