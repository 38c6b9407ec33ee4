namespace Protocol.Ciphers;

/// <summary>
/// The stream cipher behind RC4Crypto, RC4 and CryptCompressRC4. A key is expanded once into a 256-byte state. Each message works on its
/// own copy of that state, so threads may share it. The cipher is its own inverse.
/// </summary>
static class KeyStream
{
    public static byte[] Mix(ReadOnlySpan<byte> key)
    {
        if (key.IsEmpty) throw new ArgumentException("The cipher's key is empty.");
        var state = new byte[256];
        for (var n = 0; n < 256; n++) state[n] = (byte)n;
        byte j = 0;
        for (var n = 0; n < 256; n++)
        {
            j += (byte)(state[n] + key[n % key.Length]);
            (state[n], state[j]) = (state[j], state[n]);
        }
        return state;
    }

    /// <summary>
    /// Applies the key stream; output may be the input. The variant is not standard RC4: it advances j by state[j] instead of state[i].
    /// </summary>
    public static void Apply(ReadOnlySpan<byte> mixed, ReadOnlySpan<byte> input, Span<byte> output, bool variant = false)
    {
        Span<byte> state = stackalloc byte[256];
        mixed.CopyTo(state);
        byte i = 0, j = 0;
        for (var n = 0; n < input.Length; n++)
        {
            i++;
            j += state[variant ? j : i];
            (state[i], state[j]) = (state[j], state[i]);
            output[n] = (byte)(input[n] ^ state[(byte)(state[i] + state[j])]);
        }
    }
}
