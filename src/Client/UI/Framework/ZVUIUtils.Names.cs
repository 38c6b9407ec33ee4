using System.Text;
using Client.UI.Facade;
using Engine.Objects;

namespace Client.UI.Framework;

/// <summary>Object paths and conversions of names.</summary>
static partial class ZVUIUtils
{
    /// <summary>The path from the window's root down, with the root's name.</summary>
    public static string GetTransPath(Transform? trans) => GetTransPathUntil(trans, ZVUIManager.WINDOW_END, true);

    /// <summary>The path from the nearest object whose name has this ending, or else from the top of the scene.</summary>
    public static string GetTransPathUntil(Transform? trans, string postfix, bool includeRoot)
    {
        if (trans == null) return "";
        var root = FindNameEnding(trans, postfix);
        return PathBelow(includeRoot ? root?.Parent : root, trans);
    }

    /// <summary>Null if trans doesn't lie below relativeTo.</summary>
    public static string? GetRelativePath(Transform? relativeTo, Transform? trans) =>
        relativeTo != null && trans != null && trans.IsBelow(relativeTo) ? PathBelow(relativeTo, trans) : null;

    /// <summary>The object itself, or its nearest ancestor, whose name has this ending.</summary>
    internal static Transform? FindNameEnding(Transform? trans, string ending)
    {
        while (trans is not null && !trans.Name.EndsWith(ending, StringComparison.Ordinal)) trans = trans.Parent;
        return trans;
    }

    /// <summary>Joins the names below an ancestor, or all names if that is null. It allocates only the result.</summary>
    static string PathBelow(Transform? ancestor, Transform trans)
    {
        var length = -1;
        for (var at = trans; !ReferenceEquals(at, ancestor); at = at.Parent) length += at!.Name.Length + 1;
        return length <= 0 ? "" : string.Create(length, trans, static (path, at) =>
        {
            while (true)
            {
                at.Name.CopyTo(path[^at.Name.Length..]);
                if (path.Length == at.Name.Length) return;
                path[^(at.Name.Length + 1)] = '/';
                path = path[..^(at.Name.Length + 1)];
                at = at.Parent!;
            }
        });
    }

    /// <summary>Selects every tab that the object lies in, so that it comes into view.</summary>
    public static void ActiveExistTab(Transform? trans)
    {
        for (var at = trans; at != null && !at.Name.EndsWith(ZVUIManager.WINDOW_END, StringComparison.Ordinal); at = at.Parent)
            if (at.Name.EndsWith("_tab_status", StringComparison.Ordinal)) ZVUINew.SetTab(at, null);
    }

    /// <summary>The name without the parameters in front of it: "[3][4]item" gives "item".</summary>
    public static string RemoveParam(string name) => name[(name.AsSpan().LastIndexOfAny('[', ']') + 1)..];

    /// <summary>"MyButton" gives "my_button".</summary>
    public static string Camel2Under(string? name)
    {
        var result = new StringBuilder();
        foreach (var letter in name ?? "")
        {
            if (!char.IsAsciiLetterUpper(letter)) result.Append(letter);
            else result.Append(result.Length > 0 ? "_" : "").Append(char.ToLowerInvariant(letter));
        }
        return result.ToString();
    }

    /// <summary>"my_button" gives "MyButton".</summary>
    public static string Under2Camel(string? name)
    {
        var words = (name ?? "").Split('_', StringSplitOptions.RemoveEmptyEntries);
        return string.Concat(words.Select(static word => char.ToUpperInvariant(word[0]) + word[1..]));
    }

    /// <summary>The folder in which the sprite of this name is kept: "icon_gold" lies in "icon".</summary>
    public static string GetPngDirName(string pngName)
    {
        var name = pngName.AsSpan();
        if (name.EndsWith(".png")) name = name[..^".png".Length];
        if (name.StartsWith("1f") || name.EndsWith("-fe0f") || name.EndsWith("-20e3")) return "emoji";
        if (name.StartsWith("bg_")) return name[3..].IndexOf('_') is >= 0 and var second ? pngName[..(3 + second)] : "bg";
        if (name.IndexOf('_') is >= 1 and var underscore) return pngName[..underscore];
        return name.IndexOf('-') is >= 1 and var hyphen ? pngName[..hyphen] : "others";
    }
}
