using System.Text;

namespace Protocol.Ciphers;

/// <summary>Enciphers short texts in place, with the variant key stream.</summary>
public sealed class CryptCompressRC4
{
    byte[] rawS = [];

    /// <summary>Only as many of the key's bytes count as it has characters.</summary>
    public void Init(string key) => rawS = KeyStream.Mix(Encoding.UTF8.GetBytes(key).AsSpan(0, key.Length));

    public void Encode(byte[] data, int len)
    {
        var range = data.AsSpan(0, len);
        KeyStream.Apply(rawS, range, range, variant: true);
    }

    public void Decode(byte[] data, int len) => Encode(data, len);
}
