namespace Packer.Sounds;

/// <summary>
/// The raw wave of one note, sample by sample. Its random numbers come from the seed alone, so a recipe always gives the same sound.
/// </summary>
sealed class Oscillator(Instrument.Shape wave, int seed)
{
    /// <summary>What is left of a string's swing after a second, before its high tones are damped.</summary>
    const double StringRing = 0.35;

    readonly Random _random = new(seed);
    readonly List<double> _string = [];
    double _phase, _noise, _nextNoise, _pluck;

    public double Next(double hertz)
    {
        var phase = _phase;
        _phase = (_phase + hertz / SoundMaker.Rate) % 1;
        return wave switch
        {
            Instrument.Shape.Sine => Math.Sin(Math.Tau * phase),
            Instrument.Shape.Triangle => 1 - 4 * Math.Abs((phase + 0.25) % 1 - 0.5),
            Instrument.Shape.Square => phase < 0.5 ? 1 : -1,
            Instrument.Shape.Noise => Noise(phase, isNewPeriod: _phase < phase),
            _ => PluckedString(hertz),
        };
    }

    /// <summary>A line through random values, one for each period.</summary>
    double Noise(double phase, bool isNewPeriod)
    {
        var value = double.Lerp(_noise, _nextNoise, phase);
        if (isNewPeriod) (_noise, _nextNoise) = (_nextNoise, Random());
        return value;
    }

    /// <summary>
    /// Karplus-Strong: the first period is the pluck, and each later sample is a slightly damped mean of two samples a period earlier.
    /// </summary>
    double PluckedString(double hertz)
    {
        var period = Math.Max(SoundMaker.Rate / hertz, 3);
        var at = _string.Count - period - 0.5;
        _string.Add(at < 0 ? Pluck(_string.Count / period) : Math.Pow(StringRing, 1 / hertz) * (Earlier(at) + Earlier(at + 1)) / 2);
        return _string[^1];
    }

    /// <summary>A string that is pulled aside near one end, with a little noise for the finger. Its mean is about 0.</summary>
    double Pluck(double place)
    {
        const double Finger = 0.2;
        var before = _pluck;
        _pluck = 0.15 * Random();
        return 2 * (place < Finger ? place / Finger : (1 - place) / (1 - Finger)) - 1 + _pluck - before;
    }

    double Earlier(double at) => double.Lerp(_string[(int)at], _string[(int)at + 1], at % 1);

    double Random() => 2 * _random.NextDouble() - 1;
}
