using NVorbis;
using NVorbis.Ogg;

namespace Engine.Sounds;

/// <summary>Reads Ogg Vorbis. The reader holds only managed memory, so nobody has to dispose of it.</summary>
sealed class VorbisDecoder : SoundDecoder
{
    readonly VorbisGuard _packets;
    readonly StreamDecoder _reader;

    /// <summary>What is left of the part that was read ahead; null until then.</summary>
    Memory<float>? _beginning;

    public VorbisDecoder(byte[] file)
    {
        var container = new ContainerReader(new MemoryStream(file), true);
        if (!container.TryInit()) throw new FormatException("It is no Ogg file");
        _packets = new VorbisGuard(container.GetStreams()[0], file.Length);
        _reader = new StreamDecoder(_packets) { ClipSamples = true };
        _packets.IsHeaderRead = true;
    }

    public override int Rate => _reader.SampleRate;
    public override int Channels => _reader.Channels;
    public override double Length => _reader.TotalTime.TotalSeconds;

    long FramesLeft => _reader.TotalSamples - _reader.SamplePosition;

    public override int Read(Span<float> samples) => ReadBeginning(samples) is > 0 and var count ? count : ReadOn(samples);

    public override void Seek(double seconds)
    {
        _beginning = Memory<float>.Empty;
        var frame = Math.Min((long)(seconds * Rate), _reader.TotalSamples);
        var start = frame;
        while (!TrySeek(start)) start = Math.Max(0, start - Rate / 2);
        SkipTo(frame);
    }

    int ReadOn(Span<float> samples)
    {
        var count = (int)Math.Min(samples.Length / Channels, FramesLeft) * Channels;
        return count > 0 ? _reader.Read(samples, 0, count) : 0;
    }

    /// <summary>
    /// The library finds no place in the last page of some files, nor before the first page if the start was cut off. So Seek reads on from
    /// an earlier place.
    /// </summary>
    bool TrySeek(long frame)
    {
        try
        {
            _reader.SeekTo(frame, SeekOrigin.Begin);
            return true;
        }
        catch (Exception e) when (frame > 0 && e is InvalidDataException or InvalidOperationException)
        {
            return false;
        }
    }

    void SkipTo(long frame)
    {
        Span<float> skipped = stackalloc float[1024];
        while (_reader.SamplePosition < frame)
        {
            var count = (int)Math.Min(skipped.Length / Channels, frame - _reader.SamplePosition);
            if (ReadOn(skipped[..(count * Channels)]) == 0) return;
        }
    }

    /// <summary>Returns 0 behind the part that was read ahead.</summary>
    int ReadBeginning(Span<float> samples)
    {
        var beginning = _beginning ?? ReadAhead();
        var count = Math.Min(samples.Length / Channels * Channels, beginning.Length);
        beginning.Span[..count].CopyTo(samples);
        _beginning = beginning[count..];
        return count;
    }

    /// <summary>
    /// Whoever cuts off a sound's start without encoding it anew leaves the rest of a page before the cut. How much that is shows only at
    /// the first place that the file tells, which is at the end of a page. So this reads ahead up to there, and drops what lies before the
    /// cut.
    /// </summary>
    float[] ReadAhead()
    {
        var read = new List<float>();
        Span<float> part = stackalloc float[1024];
        while (!_packets.HasToldPlace && ReadOn(part) is > 0 and var count) read.AddRange(part[..count]);
        var frames = read.Count / Channels;
        var early = (int)Math.Clamp(frames - _reader.SamplePosition, 0, frames);
        SkipTo(0);                      // the cut may lie further on
        return [.. read[(early * Channels)..]];
    }
}
