using Packer.Making;

namespace Packer.Sounds;

/// <summary>
/// Makes a WAV file of 16 bits and one channel from a sound recipe, and levels it, so that nobody has to judge volumes by ear.
/// </summary>
static class SoundMaker
{
    public const string Ending = ".sound.json";
    public const int Rate = 22_050;

    // In dB. An effect reaches one of its two levels, and stays below the other: the peak if it is short, and the mean if it lasts.
    const double TuneMean = -24, EffectPeak = -6, EffectMean = -20;

    /// <summary>The ear takes an effect to be as loud as its loudest part of this many seconds.</summary>
    const double HeardAtOnce = 0.4;

    const double LongestSound = 600;                        // seconds

    /// <summary>Limits on the work for one line, with its repetitions in a loop.</summary>
    const double MostNotes = 100_000, MostNoteSeconds = 10_000;

    /// <summary>Echoes and the end of an effect are cut off below this part of the full level: -60 dB.</summary>
    const double Inaudible = 0.001;

    public static byte[] Make(string file)
    {
        var recipe = RecipeFile.Read<SoundRecipe>(file);
        var samples = Render(recipe);
        var peak = samples.Max(Math.Abs);
        if (peak == 0) throw new FormatException("it is silent");
        var length = recipe.Tune || recipe.Loop
            ? samples.Length
            : Array.FindLastIndex(samples, sample => Math.Abs(sample) > peak * Inaudible) + 1;
        var gain = recipe.Tune
            ? Amplitude(TuneMean) / LoudestMean(samples, samples.Length)
            : recipe.Volume
                * Math.Min(Amplitude(EffectPeak) / peak, Amplitude(EffectMean) / LoudestMean(samples, (int)(HeardAtOnce * Rate)));
        return Wav(samples.AsSpan(0, length), gain);
    }

    static double Amplitude(double decibels) => Math.Pow(10, decibels / 20);

    /// <summary>The greatest mean level of so many samples in a row. A shorter sound counts as if silence followed.</summary>
    static double LoudestMean(double[] samples, int window)
    {
        double power = 0, greatest = 0;
        for (var i = 0; i < samples.Length; i++)
        {
            power += samples[i] * samples[i];
            if (i >= window) power -= samples[i - window] * samples[i - window];
            greatest = Math.Max(greatest, power);
        }
        return Math.Sqrt(greatest / window);
    }

    static double[] Render(SoundRecipe recipe)
    {
        RecipeFile.CheckRange("tempo", recipe.Tempo, 1, 10_000);
        RecipeFile.CheckRange("volume", recipe.Volume, 0.001, 1);
        if (recipe.Lines is []) throw new FormatException("it has no lines");
        var lines = recipe.Lines.Select((line, index) => Read(recipe, line, index + 1)).ToArray();
        var loops = recipe.Tune || recipe.Loop;
        double beat = 60 / recipe.Tempo, beats = lines.Max(line => line.Score.Beats);
        RecipeFile.CheckRange("its length in seconds", beats * beat, 0.001, LongestSound);

        var tracks = lines.Select((line, index) =>
        {
            var times = loops ? beats / line.Score.Beats : 1;
            if (Math.Abs(times - Math.Round(times)) > 1e-6)
                throw new FormatException($"line {index + 1}: its {line.Score.Beats} beats don't divide the loop's {beats}");
            var seconds = line.Score.Notes.Sum(note => note.Length * beat + line.Instrument.Release);
            if (times * Math.Max(line.Score.Notes.Count, 1) > MostNotes || times * seconds > MostNoteSeconds)
                throw new FormatException(
                    $"line {index + 1}: it plays more than {MostNotes} notes, or they last more than {MostNoteSeconds} seconds together");
            return Play(line.Instrument, line.Score, (int)Math.Round(times), beat);
        }).ToArray();

        var sum = new double[loops ? (int)Math.Round(beats * beat * Rate) : tracks.Max(track => track.Length)];
        foreach (var track in tracks)
            for (var i = 0; i < track.Length; i++) sum[i % sum.Length] += track[i];
        return sum;
    }

    static (Instrument Instrument, Score Score) Read(SoundRecipe recipe, SoundRecipe.Line line, int number)
    {
        try
        {
            if (recipe.Instruments.GetValueOrDefault(line.Instrument) is not { } instrument)
                throw new FormatException($"there is no instrument '{line.Instrument}'");
            instrument.Check(line.Instrument);
            RecipeFile.CheckRange("step", line.Step, 0.001, 1000);
            return (instrument, new Score(line.Notes, line.Step));
        }
        catch (FormatException error)
        {
            throw new FormatException($"line {number}: {error.Message}", error);
        }
    }

    /// <summary>Plays a score that many times in a row, with all that rings on after it. The beat is in seconds.</summary>
    static double[] Play(Instrument instrument, Score score, int times, double beat)
    {
        const double FilterTail = 0.05;         // seconds
        var echoTail = instrument.Echo is { Level: > 0 } echo ? echo.Delay * Math.Ceiling(Math.Log(Inaudible, echo.Level)) : 0;
        var track = new double[(int)((times * score.Beats * beat + instrument.Release + echoTail + FilterTail) * Rate)];
        var seed = 0;
        for (var time = 0; time < times; time++)
            foreach (var note in score.Notes)
                AddNote(track.AsSpan((int)((time * score.Beats + note.Start) * beat * Rate)), instrument, note.Hertz,
                    note.Length * beat, seed++);

        if (instrument.LowPass is { } cutOff) Damp(track, cutOff);
        if (instrument.Echo is var (delay, level))
            for (int back = (int)(delay * Rate), i = back; i < track.Length; i++) track[i] += level * track[i - back];
        return track;
    }

    static void AddNote(Span<double> track, Instrument instrument, double hertz, double held, int seed)
    {
        var oscillator = new Oscillator(instrument.Wave, seed);
        for (var i = 0; i < (held + instrument.Release) * Rate; i++)
        {
            var time = (double)i / Rate;
            var pitch = instrument.Slide == 0 ? hertz : hertz * Math.Pow(2, instrument.Slide / 12 * Math.Min(time / held, 1));
            track[i] += oscillator.Next(pitch) * instrument.Envelope(time, held) * instrument.Volume;
        }
    }

    /// <summary>Two one-pole low-pass filters in a row: 12 dB for each octave.</summary>
    static void Damp(Span<double> track, double cutOff)
    {
        double share = 1 - Math.Exp(-Math.Tau * cutOff / Rate), first = 0, second = 0;
        foreach (ref var sample in track)
        {
            first += share * (sample - first);
            second += share * (first - second);
            sample = second;
        }
    }

    static byte[] Wav(ReadOnlySpan<double> samples, double gain)
    {
        const short Pcm = 1, Channels = 1, SampleSize = 2;
        var stream = new MemoryStream();
        using var file = new BinaryWriter(stream);
        file.Write("RIFF"u8);
        file.Write(36 + samples.Length * SampleSize);
        file.Write("WAVEfmt "u8);
        file.Write(16);
        file.Write(Pcm);
        file.Write(Channels);
        file.Write(Rate);
        file.Write(Rate * SampleSize);
        file.Write(SampleSize);
        file.Write((short)(8 * SampleSize));
        file.Write("data"u8);
        file.Write(samples.Length * SampleSize);
        foreach (var sample in samples) file.Write((short)Math.Round(Math.Clamp(sample * gain, -1, 1) * short.MaxValue));
        return stream.ToArray();
    }
}
