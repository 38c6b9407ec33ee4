using System.Text;

namespace Protocol.Ciphers;

/// <summary>Standard RC4, in place. Every call starts the key stream anew.</summary>
public sealed class RC4Crypto(string key)
{
    readonly byte[] m_state_org = KeyStream.Mix(Encoding.UTF8.GetBytes(key));

    public void Encode(byte[] data, int index, int len) => KeyStream.Apply(m_state_org, data.AsSpan(index, len), data.AsSpan(index, len));

    public void Decode(byte[] data, int index, int len) => Encode(data, index, len);
}
