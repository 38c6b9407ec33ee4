using System.Collections.Concurrent;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.Sounds;

/// <summary>
/// Adds all voices up into stereo floats, left and right in turn. One thread mixes: the sound device's, or the main thread
/// where there is no device. The main thread hands new voices over through a queue and never waits for the mixer.
/// </summary>
public sealed class Mixer
{
    /// <summary>Frames for each second. A frame is a left and a right sample.</summary>
    public const int Rate = 48_000;

    /// <summary>When more voices play, the quietest are left out.</summary>
    const int MostVoices = 32;

    /// <summary>
    /// However many effects play, together they are no louder than this many. So a battle is about as loud at any speed.
    /// Loops, such as music, keep their volume.
    /// </summary>
    const float MostEffects = 2;

    const int BlockFrames = 512;

    /// <summary>Up to this level the limiter changes nothing.</summary>
    const float Knee = 0.8f;

    readonly ConcurrentQueue<Voice> _newVoices = new();
    readonly List<Voice> _voices = new(256);
    readonly Vector2[] _scratch = new Vector2[BlockFrames];
    readonly float[] _unheard = new float[2 * BlockFrames];
    float _effectShare = 1;             // the part of its volume that each effect gets

    /// <summary>Gets all samples that the mixer puts out, on the thread that mixes. It also works without a sound device.</summary>
    public Action<ReadOnlySpan<float>>? Tap { get; set; }

    /// <summary>Fills the span with the next samples, each within ±1. It allocates nothing.</summary>
    public void Mix(Span<float> samples)
    {
        TakeChanges();
        samples.Clear();
        var frames = MemoryMarshal.Cast<float, Vector2>(samples);
        for (var at = 0; at < frames.Length; at += BlockFrames)
        {
            var block = frames.Slice(at, Math.Min(BlockFrames, frames.Length - at));
            for (var i = 0; i < _voices.Count; i++)
                _voices[i].Mix(block, _scratch, i >= MostVoices ? 0 : _voices[i].Loop ? 1 : _effectShare);
        }
        Limit(samples);
        Tap?.Invoke(samples);
    }

    internal void Add(Voice voice) => _newVoices.Enqueue(voice);

    /// <summary>Lets time pass where no device asks for samples. They are only worked out if there is a tap.</summary>
    public void Advance(long frames)
    {
        if (Tap == null)
        {
            TakeChanges();
            foreach (var voice in _voices) voice.Skip(frames);
            return;
        }
        for (; frames > 0; frames -= BlockFrames) Mix(_unheard.AsSpan(0, 2 * (int)Math.Min(frames, BlockFrames)));
    }

    /// <summary>Brings the list of voices up to date and sorts it, the loudest first.</summary>
    void TakeChanges()
    {
        _voices.RemoveAll(static voice => voice.IsOver);
        while (_newVoices.TryDequeue(out var voice))
        {
            foreach (var other in _voices)
                if (voice.SharesStart(other)) break;
            voice.ReadChanges();
            _voices.Add(voice);
        }

        // Insertion sort: the list is nearly in order already, and equally loud voices keep their places.
        for (var i = 0; i < _voices.Count; i++)
        {
            _voices[i].ReadChanges();
            for (var j = i; j > 0 && _voices[j].Wanted > _voices[j - 1].Wanted; j--)
                (_voices[j], _voices[j - 1]) = (_voices[j - 1], _voices[j]);
        }

        // Different sounds add up by their power, which is the square of the volume.
        var power = 0f;
        foreach (var voice in _voices)
            if (!voice.Loop) power += voice.Wanted * voice.Wanted;
        _effectShare = MathF.Sqrt(MostEffects / MathF.Max(power, MostEffects));
    }

    /// <summary>Bends what lies above the knee smoothly towards 1.</summary>
    static void Limit(Span<float> samples)
    {
        foreach (ref var sample in samples)
        {
            var excess = MathF.Abs(sample) - Knee;
            if (excess > 0) sample = MathF.CopySign(Knee + (1 - Knee) * excess / (excess + (1 - Knee)), sample);
        }
    }
}
