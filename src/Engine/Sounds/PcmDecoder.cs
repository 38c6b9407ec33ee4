using static System.Buffers.Binary.BinaryPrimitives;

namespace Engine.Sounds;

/// <summary>Reads uncompressed samples, as WAV files hold them: little-endian integers of 1 to 4 bytes, or floats of 4.</summary>
sealed class PcmDecoder(ReadOnlyMemory<byte> data, int rate, int channels, int sampleSize, bool floats = false) : SoundDecoder
{
    // Format codes of WAV. With Extensible, the real code stands further on in the format chunk.
    const int Integers = 1, Floats = 3, Extensible = 0xFFFE;

    int _position;          // bytes

    public override int Rate => rate;
    public override int Channels => channels;
    public override double Length => (double)FrameCount / rate;

    int FrameSize => channels * sampleSize;
    int FrameCount => data.Length / FrameSize;

    /// <summary>A WAV file is a row of chunks: four letters, a size, that many bytes, and padding to an even offset.</summary>
    public static PcmDecoder OpenWav(byte[] file)
    {
        if (file.Length < 12 || !file.AsSpan().StartsWith("RIFF"u8)) throw new FormatException("It is no WAV file");
        ReadOnlySpan<byte> format = [];
        for (var at = 12; at <= file.Length - 8;)
        {
            var name = file.AsSpan(at, 4);
            var body = file.AsMemory(at + 8, (int)Math.Min(ReadUInt32LittleEndian(file.AsSpan(at + 4)), file.Length - at - 8));
            if (name.SequenceEqual("fmt "u8)) format = body.Span;
            if (name.SequenceEqual("data"u8) && format.Length >= 16) return Open(format, body);
            at += 8 + body.Length + (body.Length & 1);
        }
        throw new FormatException("This WAV file holds no sound");
    }

    static PcmDecoder Open(ReadOnlySpan<byte> format, ReadOnlyMemory<byte> data)
    {
        int code = ReadUInt16LittleEndian(format), bits = ReadUInt16LittleEndian(format[14..]);
        if (code == Extensible && format.Length >= 26) code = ReadUInt16LittleEndian(format[24..]);
        if ((code, bits) is not ((Integers, 8 or 16 or 24 or 32) or (Floats, 32)))
            throw new FormatException($"WAV format {code} with {bits} bits isn't supported: save the file as PCM");
        return new PcmDecoder(data, ReadInt32LittleEndian(format[4..]), ReadUInt16LittleEndian(format[2..]), bits / 8, code == Floats);
    }

    public override int Read(Span<float> samples)
    {
        var count = Math.Min(samples.Length / channels, FrameCount - _position / FrameSize) * channels;
        var bytes = data.Span[_position..];
        for (var i = 0; i < count; i++) samples[i] = Sample(bytes[(i * sampleSize)..]);
        _position += count * sampleSize;
        return count;
    }

    public override void Seek(double seconds) => _position = (int)Math.Min(seconds * rate, FrameCount) * FrameSize;

    float Sample(ReadOnlySpan<byte> bytes) => sampleSize switch
    {
        1 => (bytes[0] - 128) / 128f,
        2 => ReadInt16LittleEndian(bytes) / 32768f,
        3 => (bytes[0] | ReadInt16LittleEndian(bytes[1..]) << 8) / 8388608f,
        _ when !floats => ReadInt32LittleEndian(bytes) / 2147483648f,
        // One NaN would spoil the sum of all voices.
        _ => ReadSingleLittleEndian(bytes) is var value && float.IsFinite(value) ? Math.Clamp(value, -1, 1) : 0,
    };
}
