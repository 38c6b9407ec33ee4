using System.Security.Cryptography;
using System.Text;

namespace Protocol.Files;

/// <summary>The format of enciphered string files: DES with the file key, then Base64. It has no integrity check.</summary>
public static class StringFile
{
    public static string Encrypt(byte[] content)
    {
        using var des = Keyed(out var start);
        return Convert.ToBase64String(des.EncryptCbc(content, start));
    }

    /// <summary>Decrypts the text, ignoring white space. Throws FormatException or CryptographicException if it is damaged.</summary>
    public static byte[] Decrypt(string text)
    {
        using var des = Keyed(out var start);
        return des.DecryptCbc(Convert.FromBase64String(text), start);
    }

    static DES Keyed(out byte[] start)
    {
        var des = DES.Create();
        start = Encoding.ASCII.GetBytes(Deployment.Current.FileKey);
        des.Key = start;
        return des;
    }
}
