namespace Packer.Sounds;

/// <summary>The content of NAME.sound.json: instruments, and lines of notes that they play at the same time.</summary>
sealed record SoundRecipe
{
    /// <summary>The notes of one instrument.</summary>
    /// <param name="Notes">In the form that Score reads.</param>
    /// <param name="Step">The beats that a note lasts unless it says otherwise.</param>
    public sealed record Line(string Instrument, string Notes, double Step = 1);

    /// <summary>Beats for each minute. At the default, a beat is a second.</summary>
    public double Tempo { get; init; } = 60;

    /// <summary>A tune always loops, and is levelled by its mean. All else is an effect, and is levelled by its loudest part.</summary>
    public bool Tune { get; init; }

    /// <summary>
    /// A loop is as long as its longest line. Shorter lines repeat, and what rings past the end is added to the beginning.
    /// </summary>
    public bool Loop { get; init; }

    /// <summary>How loud an effect is among the others, from 0 to 1. Levelling alone makes a sigh as loud as a blow.</summary>
    public double Volume { get; init; } = 1;

    public required Dictionary<string, Instrument> Instruments { get; init; }

    public required Line[] Lines { get; init; }
}
