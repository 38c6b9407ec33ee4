using System.Buffers;
using System.Globalization;
using Client.Diagnostics;
using Engine.Objects;

namespace Client.UI.Widgets.Texts.Emoji;

/// <summary>
/// The index of an atlas whose pictures stand inside texts, such as emoji. Of two pictures with one name, the later counts.
/// Main thread only.
/// </summary>
sealed class AtlasIndexAsset : Asset
{
    public List<ImageFrame> imageList = [];

    Dictionary<string, ImageFrame>? imageTable;

    /// <summary>Built at the first search. Pictures that are added later aren't in it.</summary>
    UnicodeImageTree? unicodeTree;

    /// <summary>The units with which a sequence can start. They let a search skip plain text many units at a time.</summary>
    SearchValues<char> _firstUnits = null!;

    public void AddImage(ImageFrame frame)
    {
        imageList.Add(frame);
        imageTable = null;
    }

    public void ClearImage()
    {
        imageList.Clear();
        imageTable = null;
    }

    public ImageFrame? GetFrameByName(string name)
    {
        if (imageTable is null) InitImageTable();
        return imageTable!.GetValueOrDefault(name);
    }

    public void InitImageTable()
    {
        imageTable = [];
        foreach (var frame in imageList) imageTable[frame.name] = frame;
    }

    /// <summary>The leftmost sequence from this index on that has a picture, and the longest of those that start there.</summary>
    public ImageTreeSearchResult? SearchFrame(string? text, int fromIdx)
    {
        if (unicodeTree is null) BuildUnicodeTree();
        for (var start = Math.Max(fromIdx, 0); start < text?.Length; start++)
        {
            var skipped = text.AsSpan(start).IndexOfAny(_firstUnits);
            if (skipped < 0) break;
            start += skipped;

            ImageTreeSearchResult? longest = null;
            var node = unicodeTree;
            for (var end = start; end < text.Length; end++)
            {
                node = node![text[end]];
                if (node is null) break;
                if (node.frame is not null) longest = new ImageTreeSearchResult(node.frame, start, end + 1 - start);
            }
            if (longest is not null) return longest;
        }
        return null;
    }

    public void BuildUnicodeTree()
    {
        unicodeTree = new UnicodeImageTree();
        foreach (var frame in imageList)
        {
            if (UnicodeToUTF16PairList(frame.name) is { } units) AddToUnicodeTree(unicodeTree, frame, units);
            else Debuger.LogError("Error: 表情名称错误：" + frame.name);
        }
        _firstUnits = SearchValues.Create([.. unicodeTree.Units.Select(static unit => (char)unit)]);
    }

    /// <summary>The UTF-16 units of a picture's name; null if a part of it is no code point.</summary>
    public static List<int>? UnicodeToUTF16PairList(string name)
    {
        var units = new List<int>();
        foreach (var part in name.Split('-'))
        {
            if (!int.TryParse(part, NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var point) || point is < 0 or > 0x10FFFF)
                return null;
            if (point < 0x10000) units.Add(point);
            else units.AddRange(char.ConvertFromUtf32(point).Select(static unit => (int)unit));
        }
        return units;
    }

    public static void AddToUnicodeTree(UnicodeImageTree tree, ImageFrame frame, List<int> units)
    {
        for (var i = 0; i < units.Count - 1; i++) tree = tree[units[i]] ?? tree.Add(units[i], null);
        tree.Add(units[^1], frame);
    }
}
