using System.Globalization;
using System.Text;
using Client.Services.Outside;
using Protocol;
using Protocol.Ciphers;

namespace Client.Services.Analytics;

/// <summary>Enciphers the queries of links, with a check value. Bad input gives a text that begins with "Error: ".</summary>
static class DeepLinkExternalLib
{
    const string CheckName = "&md5str=";

    static readonly RC4Crypto s_cipher = new(Deployment.Current.StringKey);

    public static string EncryptUrl(string? inStr)
    {
        if (string.IsNullOrEmpty(inStr)) return "Error: inStr is null or empty";
        var bytes = Encoding.UTF8.GetBytes(inStr + CheckName + CheckValue(inStr));
        s_cipher.Encode(bytes, 0, bytes.Length);
        return Convert.ToBase64String(bytes);
    }

    /// <summary>A query without a check value is returned as it is. Malformed Base64 throws a FormatException.</summary>
    public static string DecryptUrl(string? encryptedUrl)
    {
        if (string.IsNullOrEmpty(encryptedUrl)) return "Error: encryptedUrl is null or empty";
        var bytes = FromBase64String(encryptedUrl);
        s_cipher.Decode(bytes, 0, bytes.Length);
        var signed = Encoding.UTF8.GetString(bytes);
        var end = signed.LastIndexOf(CheckName, StringComparison.Ordinal);
        if (end < 0) return signed;
        return signed[(end + CheckName.Length)..] == CheckValue(signed[..end])
            ? signed[..end]
            : "Error: the check value of encryptedUrl is wrong";
    }

    public static byte[] FromBase64String(string rawBase64) => CryptCompress.FromBase64String(rawBase64);

    static string CheckValue(string query) =>
        CryptCompress.Md5($"{query}&crystr={OutsideServices.Settings.LinkSalt}").ToString(CultureInfo.InvariantCulture);
}
