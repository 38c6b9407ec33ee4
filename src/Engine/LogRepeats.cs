namespace Engine;

/// <summary>
/// Counts how often each log text has come without a longer pause, so that a fault in every frame doesn't flood the console.
/// </summary>
sealed class LogRepeats
{
    const long LongestPause = 5000;             // milliseconds; a file that keeps failing to download is tried every 3 seconds
    const int MostTexts = 4096;                 // enough for a fault in each of a long list's objects

    readonly Dictionary<string, (int Times, long Last)> _seen = [];

    /// <summary>Returns 1 for a text that is new, or that hasn't come for a while. The time is in milliseconds.</summary>
    public int Count(string text, long now)
    {
        var times = _seen.TryGetValue(text, out var seen) && now - seen.Last <= LongestPause ? seen.Times + 1 : 1;
        if (_seen.Count == MostTexts) _seen.Clear();
        _seen[text] = (times, now);
        return times;
    }

    /// <summary>Whether a text that has come so often is told: the first time, and then only now and then.</summary>
    public static bool IsTold(int times) => times is 1 or 10 or 100 || times % 1000 == 0;

    public void Clear() => _seen.Clear();
}
