namespace Engine.Sounds;

/// <summary>Reads the samples of a sound file from memory, at the file's own rate. One thread at a time may use it.</summary>
abstract class SoundDecoder
{
    /// <summary>Frames for each second. A frame is one sample of each channel.</summary>
    public abstract int Rate { get; }

    public abstract int Channels { get; }

    /// <summary>In seconds.</summary>
    public abstract double Length { get; }

    /// <summary>Reads whole frames with their channels interleaved. Returns the number of samples, and 0 at the end.</summary>
    public abstract int Read(Span<float> samples);

    public abstract void Seek(double seconds);
}
