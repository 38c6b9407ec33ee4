using NVorbis;

namespace Engine.Sounds;

/// <summary>Reads Ogg Vorbis. The reader holds only managed memory, so nobody has to dispose of it.</summary>
sealed class VorbisDecoder(byte[] file) : SoundDecoder
{
    readonly VorbisReader _reader = new(new MemoryStream(file));

    public override int Rate => _reader.SampleRate;
    public override int Channels => _reader.Channels;
    public override double Length => _reader.TotalTime.TotalSeconds;

    public override int Read(Span<float> samples) => _reader.ReadSamples(samples);

    public override void Seek(double seconds) => _reader.SeekTo((long)(seconds * Rate));
}
