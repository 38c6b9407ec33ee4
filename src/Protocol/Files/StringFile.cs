using System.Security.Cryptography;
using System.Text;

namespace Protocol.Files;

/// <summary>The text of an enciphered string file: DES with the file key, in Base64. The format has no check of its own.</summary>
public static class StringFile
{
    public static string Encrypt(byte[] content)
    {
        using var des = Keyed(out byte[] start);
        return Convert.ToBase64String(des.EncryptCbc(content, start));
    }

    /// <summary>Skips white space. Raises FormatException or CryptographicException.</summary>
    public static byte[] Decrypt(string text)
    {
        using var des = Keyed(out byte[] start);
        return des.DecryptCbc(Convert.FromBase64String(text), start);
    }

    static DES Keyed(out byte[] start)
    {
        var des = DES.Create();
        des.Key = start = Encoding.ASCII.GetBytes(Deployment.Current.FileKey);
        return des;
    }
}
