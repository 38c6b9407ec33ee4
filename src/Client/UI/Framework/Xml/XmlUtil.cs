using System.Globalization;
using System.Numerics;
using System.Xml;
using Client.UI.Widgets.Layout;
using Engine;

namespace Client.UI.Framework.Xml;

/// <summary>
/// Reads the attributes of the UI's XML files. A missing element or attribute gives the default. Readers of a single text,
/// number or word never fail; the others throw a FormatException for a malformed value. This file has numbers and colours.
/// </summary>
static partial class XmlUtil
{
    public static readonly Color defaultClkColor = new(0.58f, 0.58f, 0.58f);

    /// <summary>A negative size marks an axis that has none.</summary>
    public static readonly Vector2 DEFAULT_TRANS_SIZE = new(-0.0001f);

    /// <summary>The first stands for an absent attribute "soft". The second is the softness that a view then gets.</summary>
    public static readonly (int x, int y) emptyScrollSoftness = (-1, -1), defaultScrollSoftness = (0, 0);

    static CultureInfo Invariant => CultureInfo.InvariantCulture;

    public static bool HasAttr(XmlNode? node, string name) => node?.Attributes?[name] is not null;

    /// <summary>An attribute that is present but empty gives the empty text.</summary>
    public static string ReadString(XmlNode? node, string name, string fallback = "") => node?.Attributes?[name]?.Value ?? fallback;

    public static int ReadInt(XmlNode? node, string name, int fallback = 0) =>
        int.TryParse(ReadString(node, name), NumberStyles.Integer, Invariant, out var value) ? value : fallback;

    public static float ReadFloat(XmlNode? node, string name, float fallback = 0) =>
        float.TryParse(ReadString(node, name), NumberStyles.Float | NumberStyles.AllowThousands, Invariant, out var value)
            && float.IsFinite(value) ? value : fallback;

    /// <summary>Only "t" and "true" are true, in any letter case.</summary>
    public static bool ReadBool(XmlNode? node, string name, bool fallback = false) =>
        HasAttr(node, name) ? ReadString(node, name).ToLowerInvariant() is "t" or "true" : fallback;

    /// <summary>Reads 3, 4, 6 or 8 hex digits, with or without "#".</summary>
    public static Color ReadColor(XmlNode? node, string name, Color fallback)
    {
        var value = ReadCompact(node, name);
        if (value == "") return fallback;
        if (value[0] != '#') value = "#" + value;
        return Color.TryParse(value, out var color) ? color : throw new FormatException($"颜色格式错误:{node!.Name}, value={value}");
    }

    /// <summary>Reads two numbers. One that is left empty, as in "5,", is taken from the fallback.</summary>
    public static Vector2 ReadVector2(XmlNode? node, string name, Vector2 fallback) => ReadParts(node, name, 2) is { } parts
        ? new Vector2(Number(node, name, parts[0], fallback.X), Number(node, name, parts[1], fallback.Y))
        : fallback;

    public static (int x, int y) ReadVector2Int(XmlNode? node, string name, (int x, int y) fallback) =>
        ReadParts(node, name, 2) is { } parts
        ? (Number(node, name, parts[0], fallback.x), Number(node, name, parts[1], fallback.y))
        : fallback;

    /// <summary>Reads top, left, bottom and right.</summary>
    public static Border? ReadRectOffset(XmlNode? node, string name, Border? fallback)
    {
        if (ReadParts(node, name, 4) is not { } parts) return fallback;
        var edges = Array.ConvertAll(parts[..4], part => Number(node, name, part, 0));
        return new Border { top = edges[0], left = edges[1], bottom = edges[2], right = edges[3] };
    }

    /// <summary>Reads two numbers, each of which may end with "%".</summary>
    public static void ReadMargin(XmlNode? node, string name, float x, float y, out Vector2 margin, out Vector2Bool isPercent)
    {
        var parts = ReadParts(node, name, 2) ?? ["", ""];
        isPercent = new Vector2Bool(parts[0].EndsWith('%'), parts[1].EndsWith('%'));
        margin = new Vector2(Number(node, name, isPercent.x ? parts[0][..^1] : parts[0], x),
            Number(node, name, isPercent.y ? parts[1][..^1] : parts[1], y));
    }

    /// <summary>Reads width and height. With "f" a part is ExpandFill, and with "p" the width is FillParent.</summary>
    public static Vector2 ReadTransSize(XmlNode? node, string name, out ZVUISizeType widthType, out ZVUISizeType heightType)
    {
        var parts = ReadParts(node, name, 2) ?? ["", ""];
        return new Vector2(ReadAxis(parts[0], mayFillParent: true, out widthType),
            ReadAxis(parts[1], mayFillParent: false, out heightType));

        float ReadAxis(string part, bool mayFillParent, out ZVUISizeType type)
        {
            type = ZVUISizeType.Auto;
            if (part == "") return DEFAULT_TRANS_SIZE.X;
            if (mayFillParent && part.Contains('p')) type = ZVUISizeType.FillParent;
            else type = part.Contains('f') ? ZVUISizeType.ExpandFill : ZVUISizeType.Constant;

            var number = part;
            if (type == ZVUISizeType.FillParent) number = part.Replace("p", "");
            if (type == ZVUISizeType.ExpandFill) number = part.Replace("f", "");
            if (type == ZVUISizeType.FillParent && number == "") throw new FormatException(node!.Name + ": sz的大小不能直接填p, 需要写上大小");

            var size = Number(node, name, number, 0f);
            return size >= 0 || type == ZVUISizeType.ExpandFill
                ? size
                : throw new FormatException($"{node!.Name}: sz不能为负：{ReadCompact(node, name)}");
        }
    }

    /// <summary>Splits at ":" if there is one, or else at ",". An empty part is 0, and an empty text gives null.</summary>
    public static List<int>? ReadIntList(string? text) => string.IsNullOrEmpty(text)
        ? null
        : [.. text.Split(text.Contains(':') ? ':' : ',').Select(static part => part == "" ? 0 : int.Parse(part, Invariant))];

    /// <summary>The value without its spaces.</summary>
    static string ReadCompact(XmlNode? node, string name) => ReadString(node, name).Replace(" ", "");

    /// <summary>The value split at commas; null if it is empty.</summary>
    static string[]? ReadParts(XmlNode? node, string name, int least)
    {
        var value = ReadCompact(node, name);
        if (value == "") return null;
        var parts = value.Split(',');
        return parts.Length >= least
            ? parts
            : throw new FormatException($"{node!.Name}: {name} needs {least} parts with commas between them, not \"{value}\"");
    }

    static T Number<T>(XmlNode? node, string name, string part, T ifEmpty) where T : INumber<T>
    {
        if (part == "") return ifEmpty;
        var isWhole = ifEmpty is int;
        var form = isWhole ? NumberStyles.Integer : NumberStyles.Float;
        if (T.TryParse(part, form, Invariant, out var value) && T.IsFinite(value)) return value;
        throw new FormatException($"{node!.Name}: \"{part}\" in {name} is no {(isWhole ? "whole " : "")}number");
    }
}
