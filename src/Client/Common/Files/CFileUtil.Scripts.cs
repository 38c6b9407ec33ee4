using System.Text;
using Protocol.Files;

namespace Client.Common.Files;

/// <summary>Stored script files, and texts and bundles that are scrambled or enciphered.</summary>
static partial class CFileUtil
{
    /// <summary>Returns the stored file's bytes, also when saving them failed.</summary>
    public static byte[] SaveEncryptLua(byte[] content, string path)
    {
        byte[] stored = StoredScript.Pack(content, FileNames.Last(path));
        SaveOrRemove(stored, stored.Length, path, flush: false);
        return stored;
    }

    public static byte[] CompressBytes(byte[] bytes) => StoredScript.Wrap(bytes);

    /// <summary>A stored module; none when it is missing or damaged.</summary>
    public static byte[]? LoadEncryptBytes(string path)
    {
        byte[]? module = null;
        if (LoadObject(path) is { } stored) Unpack(path, () => module = Archive.ReadFirst(new MemoryStream(stored)));
        StoredScript.Scramble(module, FileNames.Last(path));
        return module;
    }

    /// <summary>A stored module into the caller's buffer. The length is 0 when the module is missing, damaged or larger than the buffer.</summary>
    public static void LoadEncryptBytesNoGC(string path, byte[] outBytes, ref long len)
    {
        int length = 0;
        if (LoadObject(path) is { } stored) Unpack(path, () => length = Math.Max(0, Archive.ReadFirst(new MemoryStream(stored), outBytes)));
        StoredScript.Scramble(outBytes.AsSpan(0, length), FileNames.Last(path));
        len = length;
    }

    /// <summary>A scrambled text without a container. Not for what ZVFileUtil.SaveEncryptString wrote.</summary>
    public static string LoadEncryptString(string path)
    {
        if (LoadObject(path) is not { } bytes) return "";
        StoredScript.Scramble(bytes, FileNames.Last(path));
        return Encoding.UTF8.GetString(bytes);
    }

    /// <summary>The bytes of an enciphered string file's text. Lets failures out.</summary>
    public static byte[] Decrypt(string pToDecrypt) => StringFile.Decrypt(pToDecrypt);

    /// <summary>Scrambles and unscrambles.</summary>
    public static void EncryptAssetBundle(ref byte[] inputByteArray) => BundleScramble.Toggle(inputByteArray);
}
