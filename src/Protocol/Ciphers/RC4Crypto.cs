using System.Text;

namespace Protocol.Ciphers;

/// <summary>Enciphers the bodies of socket packets and the queries of links, in place. Every call starts the key stream anew.</summary>
public sealed class RC4Crypto(string cryptoKey)
{
    readonly byte[] m_state_org = KeyStream.Mix(Encoding.UTF8.GetBytes(cryptoKey));

    public void Encode(byte[] data, int index, int len)
    {
        if (len <= 0) return;
        var range = data.AsSpan(index, len);
        KeyStream.Apply(m_state_org, range, range);
    }

    public void Decode(byte[] data, int index, int len) => Encode(data, index, len);
}
