namespace Engine.Sounds;

/// <summary>
/// Whoever cuts off a sound's start without encoding it anew leaves the rest of a page before the cut. How much that is shows only at the
/// first place that the file tells, which is at the end of a page. So the sound is read ahead up to there, and what lies before the cut is
/// dropped.
/// </summary>
partial class VorbisDecoder
{
    /// <summary>What is left of the part that was read ahead; null until then.</summary>
    Memory<float>? _beginning;

    /// <summary>Returns 0 behind the part that was read ahead.</summary>
    int ReadBeginning(Span<float> samples)
    {
        var beginning = _beginning ?? ReadAhead();
        var count = Math.Min(samples.Length / Channels * Channels, beginning.Length);
        beginning.Span[..count].CopyTo(samples);
        _beginning = beginning[count..];
        return count;
    }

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
