using Packer.Making;

namespace Packer.Publishing;

/// <summary>Tells how much of the work on all sources is done, and how much there is. Any thread may call.</summary>
sealed class Tally
{
    /// <summary>The work that each source still needs.</summary>
    readonly Dictionary<string, int> _left;
    readonly int _all;
    readonly Action<int, int> _tell;
    int _done;

    public Tally(IEnumerable<string> sources, Action<int, int> tell)
    {
        _left = sources.Distinct().ToDictionary(source => source, WorkOn);
        _all = _left.Values.Sum();
        _tell = tell;
    }

    /// <param name="share">How much of the source is made, from 0 to 1.</param>
    public void Add(string source, double share)
    {
        lock (_left)
        {
            if (share >= 1) Finish(source);
            else if (_left.ContainsKey(source)) _left[source] = (int)Math.Ceiling(WorkOn(source) * (1 - share));
            var done = _all - _left.Values.Sum();
            if (done > _done) _tell(_done = done, _all);
        }
    }

    void Finish(string made)
    {
        // A folder that is made, or comes from the cache, takes along what lies in it.
        var inside = made + Path.DirectorySeparatorChar;
        foreach (var source in _left.Keys.Where(source => source == made || source.StartsWith(inside, StringComparison.Ordinal)))
            _left.Remove(source);
    }

    static int WorkOn(string source) => Makers.For(source)?.Work ?? 1;
}
