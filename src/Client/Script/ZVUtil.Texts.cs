using Client.Common;
using Protocol.Ciphers;

namespace Client.Script;

/// Digests and ciphers for scripts.
static partial class ZVUtil
{
    /// 32 lower-case digits.
    public static string GetMd5(byte[] bytes) => Util.GetMd5(bytes);

    public static string? EncryptString(string? text) => CryptCompress.EncryptString(text);

    public static string? DecryptString(string? text) => CryptCompress.DecryptString(text);
}
