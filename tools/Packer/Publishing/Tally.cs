namespace Packer.Publishing;

/// <summary>Tells how many sources have been made, and how many there are. Any thread may call.</summary>
sealed class Tally
{
    readonly HashSet<string> _left;
    readonly int _all;
    readonly Action<int, int> _tell;

    public Tally(IEnumerable<string> sources, Action<int, int> tell)
    {
        _left = [.. sources];
        _all = _left.Count;
        _tell = tell;
    }

    public void Add(string made)
    {
        // A folder that is made, or comes from the cache, takes along what lies in it.
        var inside = made + Path.DirectorySeparatorChar;
        lock (_left)
        {
            if (_left.RemoveWhere(source => source == made || source.StartsWith(inside, StringComparison.Ordinal)) > 0)
                _tell(_all - _left.Count, _all);
        }
    }
}
