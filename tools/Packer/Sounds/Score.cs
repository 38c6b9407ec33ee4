using System.Globalization;
using System.Text.RegularExpressions;

namespace Packer.Sounds;

/// <summary>
/// The notes of a line, read from a text such as "E4 G#4 Bb4:2 - | [C3 E3 G3]:4". A note is a letter, perhaps "#" or "b", and an octave;
/// A4 is 440 Hz. "-" is a rest, brackets hold a chord, ":" multiplies the length, and "|" only helps the reader.
/// </summary>
sealed partial class Score
{
    /// <summary>Start and length are in beats.</summary>
    public readonly record struct Note(double Start, double Length, double Hertz);

    public List<Note> Notes { get; } = [];

    public double Beats { get; }

    /// <summary>A mistake is a FormatException that names the note.</summary>
    public Score(string text, double step)
    {
        var number = 0;
        foreach (var word in Words().Matches(text).Select(match => match.Value))
        {
            number++;
            var match = Item().Match(word);
            var factor = match.Groups["length"] is { Success: true } length ? double.Parse(length.Value, CultureInfo.InvariantCulture) : 1;
            if (!match.Success || factor == 0)
                throw new FormatException($"note {number}, '{word}', isn't like E4, F#4:2, Bb3:0.5, - or [C3 E3 G3]:4");
            foreach (Capture pitch in match.Groups["pitch"].Captures) Notes.Add(new Note(Beats, factor * step, Hertz(pitch.Value)));
            Beats += factor * step;
        }
        if (number == 0) throw new FormatException("it has no notes");
    }

    static double Hertz(string pitch)
    {
        var semitone = "C.D.EF.G.A.B".IndexOf(pitch[0]) + pitch[1] switch { '#' => 1, 'b' => -1, _ => 0 };
        return 440 * Math.Pow(2, (semitone - 9) / 12.0 + (pitch[^1] - '4'));
    }

    [GeneratedRegex(@"(\[[^\]]*\]|[^\s|])+")]
    private static partial Regex Words();

    [GeneratedRegex(@"^(-|(?<pitch>[A-G][#b]?[0-8])|\[\s*((?<pitch>[A-G][#b]?[0-8])\s*)+\])(:(?<length>[0-9]+(\.[0-9]+)?))?\z")]
    private static partial Regex Item();
}
