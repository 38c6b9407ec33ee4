using System.Text;
using Protocol.Files;

namespace Client.Common.Files;

/// Stored script files, and texts and bundles that are scrambled or enciphered.
static partial class CFileUtil
{
    /// Returns the stored file's bytes, also when saving them failed.
    public static byte[] SaveEncryptLua(byte[] content, string path)
    {
        byte[] stored = StoredScript.Pack(content, FileNames.Last(path));
        SaveObject(stored, path);
        return stored;
    }

    public static byte[] CompressBytes(byte[] bytes) => StoredScript.Wrap(bytes);

    /// A stored module; none when it is missing or damaged.
    public static byte[]? LoadEncryptBytes(string path)
    {
        byte[]? module = null;
        if (LoadObject(path) is { } stored) Unpack(path, () => module = Archive.ReadFirst(new MemoryStream(stored)));
        StoredScript.Scramble(module, FileNames.Last(path));
        return module;
    }

    /// A stored module into the caller's buffer. The length is 0 when the module is missing, damaged or larger than the buffer.
    public static void LoadEncryptBytesNoGC(string path, byte[] outBytes, ref long len)
    {
        int length = 0;
        if (LoadObject(path) is { } stored) Unpack(path, () => length = Math.Max(0, Archive.ReadFirst(new MemoryStream(stored), outBytes)));
        StoredScript.Scramble(outBytes.AsSpan(0, length), FileNames.Last(path));
        len = length;
    }

    /// A scrambled text without a container. Not for what ZVFileUtil.SaveEncryptString wrote.
    public static string LoadEncryptString(string path)
    {
        if (LoadObject(path) is not { } bytes) return "";
        StoredScript.Scramble(bytes, FileNames.Last(path));
        return Encoding.UTF8.GetString(bytes);
    }

    /// The bytes of an enciphered string file's text. Lets failures out.
    public static byte[] Decrypt(string pToDecrypt) => StringFile.Decrypt(pToDecrypt);

    /// Scrambles and unscrambles.
    public static void EncryptAssetBundle(ref byte[] inputByteArray) => BundleScramble.Toggle(inputByteArray);
}
