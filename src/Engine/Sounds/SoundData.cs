using System.Numerics;

namespace Engine.Sounds;

/// <summary>The samples of a sound. It never changes, so any number of voices share it, and they may outlive its clip.</summary>
sealed class SoundData
{
    readonly Func<SoundDecoder>? _open;

    /// <param name="name">For the log.</param>
    /// <param name="open">Makes a new decoder at each call. A damaged sound makes this constructor throw.</param>
    /// <param name="decodeBelow">A sound of fewer seconds is decoded now; a longer one while it plays.</param>
    public SoundData(string name, Func<SoundDecoder> open, double decodeBelow)
    {
        var decoder = open();
        if (decoder.Channels is not (1 or 2)) throw new FormatException($"It has {decoder.Channels} channels: save it with one or two");
        if (decoder.Rate <= 0 || !(decoder.Length > 0)) throw new FormatException("It holds no sound");
        Name = name;
        Length = decoder.Length;
        if (Length >= decodeBelow)
        {
            _open = open;
            return;
        }
        Frames = new Vector2[Math.Max(1, (int)Math.Round(Length * Mixer.Rate))];
        if (new Resampler(decoder).Read(Frames) == 0) throw new FormatException("It holds no sound");
    }

    public string Name { get; }

    /// <summary>In seconds.</summary>
    public double Length { get; }

    /// <summary>The whole sound in the mixer's format; null for one that is decoded while it plays.</summary>
    public Vector2[]? Frames { get; }

    /// <summary>A reader for one voice; null for a sound that has Frames.</summary>
    public Resampler? OpenStream() => _open == null ? null : new Resampler(_open());
}
