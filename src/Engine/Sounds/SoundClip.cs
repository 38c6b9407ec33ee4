using System.Buffers.Binary;
using Engine.Content;
using Engine.Objects;
using NLayer;
using NVorbis;

namespace Engine.Sounds;

/// <summary>A sound, read from Ogg Vorbis, MP3 or WAV. Its data stays in the file until somebody plays it.</summary>
public sealed class SoundClip(double length) : Asset
{
    /// <summary>In seconds.</summary>
    public double Length => length;

    internal static SoundClip Read(AssetFile file)
    {
        var data = file.ReadBytes();
        return new SoundClip(Path.GetExtension(file.Name).ToLowerInvariant() switch
        {
            ".ogg" => LengthOfVorbis(data),
            ".mp3" => LengthOfMp3(data),
            _ => LengthOfWav(data),
        });
    }

    static double LengthOfVorbis(byte[] data)
    {
        using var reader = new VorbisReader(new MemoryStream(data));
        return reader.TotalTime.TotalSeconds;
    }

    static double LengthOfMp3(byte[] data)
    {
        using var reader = new MpegFile(new MemoryStream(data));
        return reader.Duration.TotalSeconds;
    }

    /// <summary>Chunks of four letters, a length and that many bytes, the next at an even place.</summary>
    static double LengthOfWav(ReadOnlySpan<byte> data)
    {
        if (!data.StartsWith("RIFF"u8) || data.Length < 12) throw new FormatException("It is no WAV file");
        var bytesPerSecond = 0;
        for (long at = 12; at + 8 <= data.Length;)
        {
            var chunk = data[(int)at..];
            var size = BinaryPrimitives.ReadUInt32LittleEndian(chunk[4..]);
            if (chunk.StartsWith("fmt "u8) && chunk.Length >= 20) bytesPerSecond = BinaryPrimitives.ReadInt32LittleEndian(chunk[16..]);
            if (chunk.StartsWith("data"u8) && bytesPerSecond > 0) return Math.Min(size, data.Length - at - 8) / (double)bytesPerSecond;
            at += 8 + size + (size & 1);
        }
        throw new FormatException("This WAV file holds no sound");
    }
}
