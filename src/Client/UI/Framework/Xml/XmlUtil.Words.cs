using System.Numerics;
using System.Xml;
using Client.UI.Widgets;
using Client.UI.Widgets.Texts;
using Engine;
using Engine.Objects;
using Engine.UI.Meshes;
using Engine.UI.Texts;
using Align = Client.UI.Widgets.Layout.ZVUILayout.Align;

namespace Client.UI.Framework.Xml;

/// <summary>The attributes whose values are words. Letter case counts.</summary>
static partial class XmlUtil
{
    /// <summary>The nine places in a rectangle. A word of one letter other than "c" names a pivot, but no alignment.</summary>
    static readonly (string[] Words, Align Align, Vector2 Pivot)[] s_places =
    [
        (["tl", "lt"], Align.TopLeft, new(0, 1)),
        (["t", "tc", "ct"], Align.TopCenter, new(0.5f, 1)),
        (["tr", "rt"], Align.TopRight, new(1, 1)),
        (["l", "lc", "cl"], Align.CenterLeft, new(0, 0.5f)),
        (["c", "cc"], Align.CenterCenter, new(0.5f, 0.5f)),
        (["r", "cr", "rc"], Align.CenterRight, new(1, 0.5f)),
        (["bl", "lb"], Align.BottomLeft, new(0, 0)),
        (["b", "bc", "cb"], Align.BottomCenter, new(0.5f, 0)),
        (["br", "rb"], Align.BottomRight, new(1, 0)),
    ];

    static readonly Dictionary<string, (bool Horizontal, bool Vertical, bool BestFit)> s_overflows = new()
    {
        ["sc"] = (false, false, true),          // shrinks the text
        ["cc"] = (false, false, false),         // cuts it
        ["ce"] = (false, false, false),         // cuts it, with an ellipsis
        ["rh"] = (false, true, false),          // lets it grow in height
        ["rf"] = (true, true, false),           // lets it grow freely
    };

    public static Align ReadAlign(XmlNode? node, string name) => ReadCompact(node, name) switch
    {
        "none" => Align.None,
        "ext" => Align.Extend,
        "t" or "l" or "r" or "b" => Align.Auto,
        var word => PlaceOf(word) is >= 0 and var place ? s_places[place].Align : Align.Auto,
    };

    /// <summary>An unknown word means the centre, not the default.</summary>
    public static Vector2 ReadPivot(XmlNode? node, string name, Vector2 fallback) => ReadCompact(node, name) switch
    {
        "" => fallback,
        var word => PlaceOf(word) is >= 0 and var place ? s_places[place].Pivot : new Vector2(0.5f),
    };

    /// <summary>The column comes from the word "l", "c" or "r", and the row from the pivot's y.</summary>
    public static TextAnchor ReadTextAnchor(string? align, Vector2 pivot, TextAnchor fallback)
    {
        var column = Array.IndexOf(["l", "c", "r"], align?.Replace(" ", ""));
        var row = pivot.Y switch
        {
            >= 1 => 0,
            <= 0 => 2,
            _ => 1,
        };
        return column < 0 ? fallback : (TextAnchor)(row * 3 + column);
    }

    public static TextAnchor ReadTextAnchor(XmlNode? node, Vector2 pivot, string name, TextAnchor fallback) =>
        ReadTextAnchor(ReadString(node, name, "l"), pivot, fallback);

    public static InputLineType ParseInputLineType(XmlNode? node, string name, InputLineType fallback) => ReadString(node, name) switch
    {
        "d" => InputLineType.SingleLine,
        "s" => InputLineType.MultiLineSubmit,
        "n" => InputLineType.MultiLineNewline,
        _ => fallback,
    };

    /// <summary>
    /// Returns false for an unknown code, and then gives the values of "sc". The code "ce" sets ellipsis to true; the others leave it.
    /// </summary>
    public static bool ParseOverFlow(string? code, out bool horizontalOverflow, out bool verticalOverflow, out bool bestFit,
        ref bool ellipsis)
    {
        var isKnown = s_overflows.TryGetValue(code ?? "", out var mode);
        (horizontalOverflow, verticalOverflow, bestFit) = isKnown ? mode : s_overflows["sc"];
        ellipsis |= code == "ce";
        return isKnown;
    }

    public static void SetOverFlow(ZVUIImgText text, string? code)
    {
        var ellipsis = false;
        ParseOverFlow(code, out var horizontal, out var vertical, out var bestFit, ref ellipsis);
        text.HorizontalOverflow = horizontal;
        text.VerticalOverflow = vertical;
        text.BestFit = bestFit;
        text.Ellipsis = ellipsis;
    }

    /// <summary>Sets a button's feedback: "s" shrinks it, "c" tints it, "cs" and "sc" do both, and any other code neither.</summary>
    public static ZVUIButtonScale SetClickEffect(Transform trans, string? code, float scale, Color pressedColor, Graphic? target)
    {
        var button = trans.SceneObject.GetOrAdd<ZVUIButtonScale>();
        button.enableScale = code is "s" or "cs" or "sc";
        button.enableGrey = code is "c" or "cs" or "sc";
        if (button.enableScale) button.tweenScaleRate = new Vector3(scale);
        if (button.enableGrey) button.pressedColor = pressedColor;
        if (target != null)
        {
            button.target = target;
            button.rawColor = target.Color;
        }
        return button;
    }

    static int PlaceOf(string word) => Array.FindIndex(s_places, place => place.Words.Contains(word));
}
