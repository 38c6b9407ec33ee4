using Engine.Objects;

namespace Engine.Scenes;

/// <summary>
/// The depth-first order of the scene's tree, parents before children. Only siblings are numbered, so a change costs nothing
/// outside the subtree that moved.
/// </summary>
static class TreeOrder
{
    /// <summary>Negative if a comes before b. Both must be in the scene.</summary>
    public static int Compare(Transform a, Transform b)
    {
        var deeper = 0;
        if (!ReferenceEquals(a.Parent, b.Parent))
        {
            deeper = Depth(a) - Depth(b);
            for (var i = 0; i < deeper; i++) a = a.Parent!;
            for (var i = 0; i > deeper; i--) b = b.Parent!;
            while (!ReferenceEquals(a.Parent, b.Parent))
            {
                a = a.Parent!;
                b = b.Parent!;
            }
        }
        return ReferenceEquals(a, b) ? deeper : a.SiblingKey.CompareTo(b.SiblingKey);
    }

    /// <summary>How many items of a span in tree order come before a transform or are on it: the index at which to insert there.</summary>
    public static int CountUpTo<T>(ReadOnlySpan<T> items, Transform place, Func<T, Transform> transformOf) =>
        CountUpTo(items, (place, transformOf), static (item, key) => Compare(key.transformOf(item), key.place));

    /// <summary>The same for a span in any order: how many items compare as less than the key, or equal to it.</summary>
    public static int CountUpTo<T, TKey>(ReadOnlySpan<T> items, TKey key, Func<T, TKey, int> compare)
    {
        int low = 0, high = items.Length;
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (compare(items[middle], key) <= 0) low = middle + 1;
            else high = middle;
        }
        return low;
    }

    public static void Append(List<Transform> siblings, Transform item)
    {
        item.SiblingKey = siblings.Count > 0 ? siblings[^1].SiblingKey + 1 : 0;
        siblings.Add(item);
        NotifyMoved(item);
    }

    /// <summary>A binary search; the item must be in the list.</summary>
    public static int IndexOf(List<Transform> siblings, Transform item)
    {
        int low = 0, high = siblings.Count - 1;
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (siblings[middle].SiblingKey < item.SiblingKey) low = middle + 1;
            else high = middle;
        }
        return low;
    }

    public static void Move(List<Transform> siblings, int from, int to)
    {
        if (from == to) return;
        var item = siblings[from];
        var step = Math.Sign(to - from);
        for (var i = from; i != to; i += step)
        {
            var other = siblings[i + step];
            siblings[i] = other;
            (item.SiblingKey, other.SiblingKey) = (other.SiblingKey, item.SiblingKey);
        }
        siblings[to] = item;
        NotifyMoved(item);
    }

    static void NotifyMoved(Transform at)
    {
        var components = at.SceneObject.Components;
        for (var i = 0; i < components.Count; i++) components[i].OnMovedInTree();
        foreach (var child in at.ChildList) NotifyMoved(child);
    }

    static int Depth(Transform at)
    {
        var depth = 0;
        for (var above = at.Parent; above is not null; above = above.Parent) depth++;
        return depth;
    }
}
