using System.Numerics;

namespace Engine.Sounds;

/// <summary>Turns what a decoder reads into the mixer's format, by cubic interpolation. One thread at a time may use it.</summary>
sealed class Resampler(SoundDecoder decoder)
{
    readonly float[] _input = new float[1024];
    readonly int _channels = decoder.Channels;
    int _inputAt, _inputEnd;

    // Four frames in a row; the output lies between _b and _c, at _fraction.
    Vector2 _a, _b, _c, _d;
    double _fraction = 3;               // so that the first output shifts the first frame into _b
    int _framesPastEnd;

    /// <summary>Whether the sound starts again at its end. The interpolation runs across the seam.</summary>
    public bool Loop { get; set; }

    public void Seek(double seconds)
    {
        decoder.Seek(seconds);
        _inputAt = 0;
        _inputEnd = 0;
        _framesPastEnd = 0;
        _fraction = 3;
    }

    /// <summary>Returns the number of frames written; fewer than asked for mean that the sound has ended.</summary>
    public int Read(Span<Vector2> frames, double speed = 1)
    {
        var step = speed * decoder.Rate / Mixer.Rate;
        for (var i = 0; i < frames.Length; i++)
        {
            for (; _fraction >= 1; _fraction--) (_a, _b, _c, _d) = (_b, _c, _d, NextFrame());
            if (_framesPastEnd > 2) return i;
            var t = (float)_fraction;
            frames[i] = _b + 0.5f * t * (_c - _a + t * (2 * _a - 5 * _b + 4 * _c - _d + t * (3 * (_b - _c) + _d - _a)));
            _fraction += step;
        }
        return frames.Length;
    }

    /// <summary>After the end, the last frame repeats.</summary>
    Vector2 NextFrame()
    {
        if (_inputAt >= _inputEnd && !Refill())
        {
            _framesPastEnd++;
            return _d;
        }
        var frame = new Vector2(_input[_inputAt], _input[_inputAt + _channels - 1]);
        _inputAt += _channels;
        return frame;
    }

    bool Refill()
    {
        _inputEnd = decoder.Read(_input);
        _inputAt = 0;
        if (_inputEnd == 0 && Loop)
        {
            decoder.Seek(0);
            _inputEnd = decoder.Read(_input);
        }
        return _inputEnd > 0;
    }
}
