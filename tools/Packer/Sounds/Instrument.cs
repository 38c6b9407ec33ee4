using static Packer.Making.RecipeFile;

namespace Packer.Sounds;

/// <summary>How the notes of a line sound. Times are in seconds.</summary>
sealed record Instrument
{
    /// <summary>The pitch of a noise makes it darker or brighter. A string is plucked, and dies away by itself.</summary>
    public enum Shape { Sine, Triangle, Square, Noise, String }

    /// <summary>The sound comes again after each delay, each time multiplied by the level.</summary>
    public sealed record Repeats(double Delay, double Level);

    public required Shape Wave { get; init; }

    /// <summary>Relative to the recipe's other instruments.</summary>
    public double Volume { get; init; } = 1;

    // A note rises to 1 in its attack, falls to the sustain level in its decay, and after its end falls silent in its release.
    public double Attack { get; init; } = 0.004;
    public double Decay { get; init; }
    public double Sustain { get; init; } = 1;
    public double Release { get; init; } = 0.03;

    /// <summary>The semitones by which the pitch moves from a note's start to its end.</summary>
    public double Slide { get; init; }

    /// <summary>The frequency above which the sound is damped, in Hz.</summary>
    public double? LowPass { get; init; }

    public Repeats? Echo { get; init; }

    public void Check(string name)
    {
        (string Name, double Value, double Least, double Greatest)[] values =
        [
            ("volume", Volume, 0, 100), ("attack", Attack, 0, 10), ("decay", Decay, 0, 10), ("sustain", Sustain, 0, 1),
            ("release", Release, 0, 10),
            ("slide", Slide, -48, 48), ("lowPass", LowPass ?? 20, 20, 20_000), ("echo.delay", Echo?.Delay ?? 1, 0.001, 2),
            ("echo.level", Echo?.Level ?? 0, 0, 0.9),
        ];
        foreach (var value in values) CheckRange($"{value.Name} of the instrument '{name}'", value.Value, value.Least, value.Greatest);
    }

    /// <summary>The level of a note that is held for that long, at a time since its start.</summary>
    public double Envelope(double time, double held)
    {
        if (time > held) return Envelope(held, held) * Falling(time - held, Release);
        return time < Attack ? time / Attack : Sustain + (1 - Sustain) * Falling(time - Attack, Decay);
    }

    /// <summary>From 1 to 0, fast at first, as natural sounds die away.</summary>
    static double Falling(double time, double length) => time >= length ? 0 : Math.Pow(1 - time / length, 2);
}
