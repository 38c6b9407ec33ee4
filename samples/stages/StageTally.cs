namespace Samples;

/// <summary>Counts the victories and the visible hits of one style of play in one stage.</summary>
sealed class StageTally(StagePlan stage, PlayStyle style, FreePicture[] pictures)
{
    /// <summary>
    /// By how many standard deviations a count of victories may miss a bound. Where somebody wins just as often as a bound allows, chance
    /// takes the count further than that once in 160 times, whatever the number of battles.
    /// </summary>
    const double Deviations = 2.5;

    readonly int[] _seen = new int[pictures.Length];
    int _hits;

    public StagePlan Stage => stage;

    public PlayStyle Style => style;

    public int Wins { get; private set; }

    /// <summary>How many of 100 hits can be seen on the screen that shows the fewest.</summary>
    public int LeastSeen => Seen(Array.IndexOf(_seen, _seen.Min()));

    public void Add(StageTrial trial)
    {
        if (trial.IsWon) Wins++;
        _hits += trial.Hits;
        for (var i = 0; i < _seen.Length; i++) _seen[i] += trial.Seen[i];
    }

    /// <summary>Tells each measure that is out of its bounds.</summary>
    public IEnumerable<string> Faults(int battles)
    {
        var (least, most) = stage.Bounds(style);
        if (Wins < Limit(least, battles, -Deviations) || Wins > Limit(most, battles, Deviations))
            yield return $"{style} wins {Wins} of {battles}, not {least} to {most} %";

        var needed = style switch { PlayStyle.Automatic => 95, PlayStyle.Idle => 80, _ => 0 };
        for (var i = 0; i < _seen.Length; i++)
            if (Seen(i) < needed) yield return $"{style} shows {Seen(i)} of 100 hits at {pictures[i].Name}, not {needed}";
    }

    /// <summary>The number of victories that a share in percent stands for, and so many standard deviations more.</summary>
    static double Limit(int percent, int battles, double deviations)
    {
        var share = percent / 100.0;
        return share * battles + deviations * Math.Sqrt(share * (1 - share) * battles);
    }

    int Seen(int picture) => 100 * _seen[picture] / Math.Max(_hits, 1);
}
