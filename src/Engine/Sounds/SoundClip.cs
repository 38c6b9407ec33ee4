using Engine.Content;
using Engine.Objects;

namespace Engine.Sounds;

/// <summary>
/// A sound, read from Ogg Vorbis, MP3 or WAV. It keeps its data in memory, because the bundle that it came from may close.
/// </summary>
public sealed class SoundClip : Asset
{
    /// <summary>Shorter clips are decoded once, by the thread that loads them. In seconds.</summary>
    const double DecodeBelow = 10;

    /// <summary>The ending of the file's name tells the format.</summary>
    internal SoundClip(string fileName, byte[] file) => Data = new SoundData(fileName, Path.GetExtension(fileName).ToLowerInvariant() switch
    {
        ".ogg" => () => new VorbisDecoder(file),
        ".mp3" => () => new Mp3Decoder(file),
        _ => () => PcmDecoder.OpenWav(file),
    }, DecodeBelow);

    /// <summary>In seconds.</summary>
    public double Length => Data.Length;

    internal SoundData Data { get; }

    internal static SoundClip Read(AssetFile file) => new(file.Name, file.ReadBytes());
}
