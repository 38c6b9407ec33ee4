namespace Client.UI.Widgets.Texts.Emoji;

/// <summary>A node of a prefix tree over UTF-16 units.</summary>
sealed class UnicodeImageTree
{
    /// <summary>The picture whose sequence ends here.</summary>
    public ImageFrame? frame;

    Dictionary<int, UnicodeImageTree>? branch;

    /// <summary>The units with which a sequence can go on.</summary>
    internal IEnumerable<int> Units => branch?.Keys ?? Enumerable.Empty<int>();

    public UnicodeImageTree? this[int unit] => branch?.GetValueOrDefault(unit);

    /// <summary>Gives the child of this unit a picture, and returns it. A child that exists keeps its own children.</summary>
    public UnicodeImageTree Add(int unit, ImageFrame? picture)
    {
        var child = this[unit];
        if (child is null)
        {
            child = new UnicodeImageTree();
            branch ??= [];
            branch[unit] = child;
        }
        child.frame = picture;
        return child;
    }
}
