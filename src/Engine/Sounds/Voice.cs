using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.Sounds;

/// <summary>
/// One sound as the mixer plays it. The main thread writes the public fields, without a lock;
/// all the rest belongs to the thread that mixes.
/// </summary>
sealed class Voice(SoundData data)
{
    /// <summary>Every change of volume is spread over this many frames, 5 ms, because a jump clicks.</summary>
    const int RampFrames = Mixer.Rate / 200;

    /// <summary>Voices that begin the same sound within this many frames, 80 ms, share their start.</summary>
    const int StartFrames = Mixer.Rate * 80 / 1000;

    /// <summary>
    /// Of the voices that share a start, only one is heard: the loudest, and if it is stopped, another. Equal waves add up in full,
    /// so ten creatures that are hit at once would be ten times as loud as one. A loop is always heard, since it outlasts the others,
    /// and so is a voice that a pause has parted from them.
    /// </summary>
    sealed class Start
    {
        public Voice? Heard;
    }

    public volatile float Volume;
    public volatile bool Loop, Paused, Stopped;

    /// <summary>Changes pace and pitch. It acts only on sounds that are decoded while they play.</summary>
    public volatile float Speed = 1;

    readonly SoundData _data = data;
    readonly Resampler? _stream = data.OpenStream();
    readonly double _length = data.Frames?.Length ?? data.Length * Mixer.Rate;
    Start _start = new();
    double _position;           // frames of the mixer
    bool _mustSeek;             // the stream isn't at _position
    bool _hasBegun;
    float _gain, _target;
    int _rampLeft;

    /// <summary>The volume that the mixer works with in this block, taken by ReadChanges.</summary>
    public float Wanted { get; private set; }

    public bool IsOver { get; private set; }

    bool Sounds => Volume > 0 && !Stopped && !Paused;

    public void ReadChanges()
    {
        Wanted = Sounds ? Volume : 0;
        if (Wanted == 0 || Loop) return;
        if (_start.Heard is not { Sounds: true } heard || Math.Abs(heard._position - _position) >= StartFrames) _start.Heard = this;
        if (_start.Heard != this) Wanted = 0;
    }

    /// <summary>Lets this new voice share the other's start if that has just begun the same sound. Returns whether it does.</summary>
    public bool SharesStart(Voice other)
    {
        if (other._data != _data || other._start.Heard != other || other._position >= StartFrames) return false;
        _start = other._start;
        if (Volume > other.Volume) _start.Heard = this;
        return true;
    }

    /// <summary>Adds the next frames to the sum. With a share of 0, a voice fades to silence, and then only keeps its time.</summary>
    public void Mix(Span<Vector2> sum, Span<Vector2> scratch, float share)
    {
        var target = share * Wanted;
        // A sound starts at its full volume, so that its attack stays sharp.
        if (!_hasBegun)
        {
            _gain = target;
            _target = target;
            _hasBegun = true;
        }
        if (target != _target)
        {
            _target = target;
            _rampLeft = RampFrames;
        }
        while (!sum.IsEmpty && !IsOver)
        {
            if (_gain == 0 && _target == 0)
            {
                Skip(sum.Length);
                return;
            }
            var frames = Next(_rampLeft > 0 ? Math.Min(_rampLeft, sum.Length) : sum.Length, scratch);
            if (_rampLeft > 0) AddRamped(frames, sum);
            else Add(MemoryMarshal.Cast<Vector2, float>(frames), MemoryMarshal.Cast<Vector2, float>(sum), _gain);
            sum = sum[frames.Length..];
        }
    }

    /// <summary>Lets time pass without decoding anything.</summary>
    public void Skip(long frames)
    {
        _gain = 0;
        _target = 0;
        _rampLeft = 0;
        IsOver |= Stopped;
        if (Paused || frames == 0) return;
        _mustSeek = true;
        _hasBegun = true;
        Advance(_stream == null ? frames : frames * (double)Speed);
        IsOver |= _position >= _length;
    }

    /// <summary>Up to that many frames; fewer at the sound's end.</summary>
    ReadOnlySpan<Vector2> Next(int count, Span<Vector2> scratch)
    {
        if (_stream != null) return scratch[..Decode(_stream, scratch[..count])];
        var frames = _data.Frames.AsSpan((int)_position, Math.Min(count, (int)(_length - _position)));
        Advance(frames.Length);
        IsOver = _position >= _length;
        return frames;
    }

    int Decode(Resampler stream, Span<Vector2> frames)
    {
        var count = 0;
        try
        {
            if (_mustSeek) stream.Seek(Math.Min(_position, _length) / Mixer.Rate);
            _mustSeek = false;
            stream.Loop = Loop;
            count = stream.Read(frames, Speed);
        }
        catch (Exception e)
        {
            // Decoders throw all kinds of exceptions at damaged data, and the other voices must play on.
            Log.Error("sound", $"'{_data.Name}' is damaged at {_position / Mixer.Rate:0.0} s and stops there", e);
        }
        Advance(count * (double)Speed);
        IsOver = count < frames.Length;
        return count;
    }

    void Advance(double frames)
    {
        _position += frames;
        if (_position >= _length && Loop) _position %= _length;
    }

    void AddRamped(ReadOnlySpan<Vector2> frames, Span<Vector2> sum)
    {
        var step = (_target - _gain) / _rampLeft;
        for (var i = 0; i < frames.Length; i++)
        {
            _gain += step;
            sum[i] += frames[i] * _gain;
        }
        _rampLeft -= frames.Length;
        if (_rampLeft == 0) _gain = _target;
    }

    static void Add(ReadOnlySpan<float> samples, Span<float> sum, float gain)
    {
        var from = MemoryMarshal.Cast<float, Vector<float>>(samples);
        var to = MemoryMarshal.Cast<float, Vector<float>>(sum);
        for (var i = 0; i < from.Length; i++) to[i] += from[i] * gain;
        for (var i = from.Length * Vector<float>.Count; i < samples.Length; i++) sum[i] += samples[i] * gain;
    }
}
