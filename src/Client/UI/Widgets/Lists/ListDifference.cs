using System.Numerics;
using Engine;

namespace Client.UI.Widgets.Lists;

/// <summary>What an animated commit of a list view adds, moves and removes. Old and new entries are matched by their hashes.</summary>
sealed class ListDifference
{
    /// <summary>Where each old entry stood; no position if it had never been laid out.</summary>
    readonly Dictionary<string, Vector2?> _previousItemDict = [];
    readonly Dictionary<string, (ZVUIListViewItem Item, int Index)> _next = [];
    readonly HashSet<ZVUIListViewItem> _stayers = [];           // new entries whose old ones were shown

    /// <summary>The old entries that were shown and have no successor. They keep their instances until they have faded.</summary>
    public List<ZVUIListViewItem> Removed { get; } = [];

    /// <summary>The last new entry that a shown row moves to; -1 for none. The list has to be laid out up to there.</summary>
    public int LastTarget { get; private set; } = -1;

    /// <summary>Compares the lists before the commit. If one has a hash twice, it logs that and gives null.</summary>
    /// <param name="frontier">The last old entry that was laid out.</param>
    public static ListDifference? Between(List<ZVUIListViewItem> old, List<ZVUIListViewItem> next, IEnumerable<ZVUIListViewItem> shown,
        int frontier, string listPath)
    {
        var difference = new ListDifference();
        foreach (var (index, item) in old.Index())
            if (item.hash is { Length: > 0 } hash && !difference._previousItemDict.TryAdd(hash, index <= frontier ? item.pos : null))
                return Refuse(hash);
        foreach (var (index, item) in next.Index())
            if (item.hash is { Length: > 0 } hash && !difference._next.TryAdd(hash, (item, index))) return Refuse(hash);
        foreach (var item in shown)
        {
            if (difference._next.TryGetValue(item.hash ?? "", out var successor))
            {
                difference._stayers.Add(successor.Item);
                successor.Item.displayIndex = successor.Index;
                difference.LastTarget = Math.Max(difference.LastTarget, successor.Index);
            }
            else difference.Removed.Add(item);
        }
        return difference;

        ListDifference? Refuse(string hash)
        {
            Log.Error("ui",
                $"The list '{listPath}' has the hash '{hash}' twice, so it changes without animation. Give each entry a hash of its own");
            return null;
        }
    }

    /// <summary>After the commit: the shown entries that are new.</summary>
    public List<ZVUIListViewItem> Added(IEnumerable<ZVUIListViewItem> shown) =>
        [.. shown.Where(item => !_previousItemDict.ContainsKey(item.hash ?? ""))];

    /// <summary>After the commit: the entries that are or were shown and change their place, each with its previousPos set.</summary>
    public List<ZVUIListViewItem> Moved(IEnumerable<ZVUIListViewItem> shown)
    {
        var moved = new List<ZVUIListViewItem>();
        foreach (var item in _stayers.Union(shown))
        {
            if (!_previousItemDict.TryGetValue(item.hash ?? "", out var before) || before == item.pos) continue;
            item.previousPos = before ?? item.pos;
            moved.Add(item);
        }
        return moved;
    }
}
