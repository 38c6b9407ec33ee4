namespace DynamicAtlas;

static class ListExtension
{
    /// <summary>Removes and returns the last element.</summary>
    public static T Pop<T>(this List<T> list)
    {
        var last = list[^1];
        list.RemoveAt(list.Count - 1);
        return last;
    }

    /// <summary>Removes and returns an element, and moves the last one into its place.</summary>
    public static T Pop<T>(this List<T> list, int index)
    {
        (list[index], list[^1]) = (list[^1], list[index]);
        return list.Pop();
    }
}
