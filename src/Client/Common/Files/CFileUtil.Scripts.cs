using System.Text;
using Protocol.Files;

namespace Client.Common.Files;

/// <summary>Stored script files, and texts and bundles that are scrambled or enciphered.</summary>
static partial class CFileUtil
{
    /// <summary>Packs a script module and saves it. Returns the packed bytes, even if saving failed.</summary>
    public static byte[] SaveEncryptLua(byte[] content, string path)
    {
        var stored = StoredScript.Pack(content, FileNames.Last(path));
        SaveOrRemove(stored, stored.Length, path, flush: false);
        return stored;
    }

    public static byte[] CompressBytes(byte[] bytes) => StoredScript.Wrap(bytes);

    /// <summary>Reads and unpacks a stored script module. Returns null if it is missing or damaged.</summary>
    public static byte[]? LoadEncryptBytes(string path)
    {
        byte[]? module = null;
        if (LoadObject(path) is { } stored) Unpack(path, () => module = Archive.ReadFirst(new MemoryStream(stored)));
        StoredScript.Scramble(module, FileNames.Last(path));
        return module;
    }

    /// <summary>
    /// Reads a stored script module into the caller's buffer. len is 0 if the module is missing, damaged or too large for the buffer.
    /// </summary>
    public static void LoadEncryptBytesNoGC(string path, byte[] outBytes, ref long len)
    {
        var length = 0;
        if (LoadObject(path) is { } stored) Unpack(path, () => length = Math.Max(0, Archive.ReadFirst(new MemoryStream(stored), outBytes)));
        StoredScript.Scramble(outBytes.AsSpan(0, length), FileNames.Last(path));
        len = length;
    }

    /// <summary>
    /// Reads a scrambled text file that has no archive around it. ZVFileUtil.SaveEncryptString writes a different format.
    /// </summary>
    public static string LoadEncryptString(string path)
    {
        if (LoadObject(path) is not { } bytes) return "";
        StoredScript.Scramble(bytes, FileNames.Last(path));
        return Encoding.UTF8.GetString(bytes);
    }

    /// <summary>Decrypts the text of an enciphered string file. Throws on failure.</summary>
    public static byte[] Decrypt(string pToDecrypt) => StringFile.Decrypt(pToDecrypt);

    /// <summary>Scrambles a bundle in place. Calling it again unscrambles it.</summary>
    public static void EncryptAssetBundle(ref byte[] inputByteArray) => BundleScramble.Toggle(inputByteArray);
}
