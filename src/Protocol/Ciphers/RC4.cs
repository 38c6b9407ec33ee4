using Protocol.Ciphers;

namespace Libraries;

/// <summary>RC4 that returns encrypted copies. Scripts create instances with their own keys.</summary>
public sealed class RC4(byte[] key) : IDisposable
{
    readonly byte[] _S = KeyStream.Mix(key);
    bool _disposed;

    public byte[] EncryptByte(byte[] data)
    {
        ObjectDisposedException.ThrowIf(_disposed, this);
        var result = new byte[data.Length];
        KeyStream.Apply(_S, data, result);
        return result;
    }

    public byte[] DecryptByte(byte[] data) => EncryptByte(data);

    public void Dispose()
    {
        Array.Clear(_S);
        _disposed = true;
    }
}
