using System.Text;

namespace Protocol.Ciphers;

/// <summary>Enciphers short texts in place, with the variant key stream.</summary>
public sealed class CryptCompressRC4
{
    byte[] rawS = [];

    /// <summary>Sets the key. Only its first key.Length UTF-8 bytes are used, so a non-ASCII key is truncated.</summary>
    public void Init(string key) => rawS = KeyStream.Mix(Encoding.UTF8.GetBytes(key).AsSpan(0, key.Length));

    public void Encode(byte[] data, int len)
    {
        var range = data.AsSpan(0, len);
        KeyStream.Apply(rawS, range, range, variant: true);
    }

    public void Decode(byte[] data, int len) => Encode(data, len);
}
