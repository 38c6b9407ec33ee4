using NLayer;

namespace Engine.Sounds;

/// <summary>Reads MP3. The reader holds only managed memory, so nobody has to dispose of it.</summary>
sealed class Mp3Decoder(byte[] file) : SoundDecoder
{
    readonly MpegFile _reader = new(new MemoryStream(file));

    public override int Rate => _reader.SampleRate;
    public override int Channels => _reader.Channels;
    public override double Length => _reader.Duration.TotalSeconds;

    public override int Read(Span<float> samples) => _reader.ReadSamples(samples);

    public override void Seek(double seconds) => _reader.Time = TimeSpan.FromSeconds(seconds);
}
