using System.Numerics;
using System.Xml;
using Client.Diagnostics;
using Client.UI.Framework.Xml;
using Engine;
using Engine.Content;
using Engine.UI.Meshes;
using Engine.UI.Texts;

namespace Client.UI.Framework.Styles;

/// <summary>The named text styles of the built-in file "fonts/font". It is read at the first lookup. Main thread only.</summary>
static class ZVUIFontStyleMgr
{
    /// <summary>One style. A new one is the look of a text that has no style.</summary>
    public sealed class FontInfo
    {
        public string name = "";

        /// <summary>A sample of the style. Like underline, it isn't applied.</summary>
        public string text = "";

        public string fontName = ZVUISettings.DefaultFontName;
        public int fontSize = 20;
        public FontStyle fontStyle;
        public Color fontColor = Color.White;
        public float lineSpacing = 1, opacity = 1;
        public bool underline, outline, isOutline8, shadow, gradient;
        public Color outlineColor, shadowColor, gradientFromColor, gradientToColor;

        /// <summary>As in the file, a positive y of the shadow's offset points down.</summary>
        public Vector2 outlineOffset, shadowOffset;

        internal Vector2 ShadowDistance => new(shadowOffset.X, -shadowOffset.Y);
    }

    internal static readonly FontInfo Unstyled = new();

    static Dictionary<string, FontInfo>? fontInfoDict;

    /// <summary>Reads the style file anew. At a mistake it logs one error, and keeps the styles that came before.</summary>
    public static void Init() => Read(BuiltIn.Load<TextAsset>(ZVUISettings.FontDirAtResources + "/font")?.Text);

    public static FontInfo? GetFontInfo(string? key)
    {
        if (fontInfoDict is null) Init();
        return fontInfoDict!.GetValueOrDefault(key ?? "");
    }

    /// <summary>
    /// Applies a style and returns it; an unknown name gives the default look and null. It adds effects, but removes none.
    /// </summary>
    public static FontInfo? SetFontInfo(Text text, string? key)
    {
        var found = GetFontInfo(key);
        var style = found ?? Unstyled;
        text.Font = ZVUIManager.LoadFont(style.fontName);
        if (text.Font == null) Debuger.LogError("找不到字体：" + style.fontName);
        text.FontSize = style.fontSize;
        text.FontStyle = style.fontStyle;
        text.Color = style.fontColor.WithAlpha(style.opacity);
        text.LineSpacing = style.lineSpacing;
        text.BestFitMax = style.fontSize;
        text.BestFitMin = Math.Min(style.fontSize / 2, 12);

        var item = text.SceneObject;
        if (style.gradient) TextEffects.SetGradient(item, true, [style.gradientFromColor, style.gradientToColor]);
        if (style.shadow) TextEffects.Set<Shadow>(item, true, style.ShadowDistance, style.shadowColor);
        if (style is { outline: true, isOutline8: true }) TextEffects.Set<Outline8>(item, true, style.outlineOffset, style.outlineColor);
        else if (style.outline) TextEffects.Set<Outline>(item, true, style.outlineOffset, style.outlineColor);
        return found;
    }

    /// <summary>Reads hex digits, with or without "#".</summary>
    public static Color Str2Color(string? text, Color fallback) =>
        Color.TryParse(text?.StartsWith('#') == true ? text : "#" + text, out var color) ? color : fallback;

    /// <summary>The text between the first start mark and the next end mark, or "".</summary>
    public static string FindStr(string? source, string startMark, string endMark)
    {
        var start = source?.IndexOf(startMark, StringComparison.Ordinal) ?? -1;
        if (start < 0) return "";
        start += startMark.Length;
        return source!.IndexOf(endMark, start, StringComparison.Ordinal) is >= 0 and var end ? source[start..end] : "";
    }

    internal static void Read(string? xml)
    {
        fontInfoDict = [];
        if (xml is null)
        {
            Debuger.LogError("can not load 'font.xml'");
            return;
        }
        try
        {
            var document = new XmlDocument();
            document.LoadXml(xml);
            foreach (var style in document.SelectNodes("component/displayList/text")!.Cast<XmlNode>().Select(ReadStyle))
                fontInfoDict[style.name] = style;
            if (fontInfoDict.Count == 0) Debuger.LogError("SelectNodes failed, can not find text node");
        }
        catch (Exception e) when (e is XmlException or FormatException)
        {
            Debuger.LogError($"LoadXml failed, err={e.Message}");
        }
    }

    static FontInfo ReadStyle(XmlNode node)
    {
        var isBold = XmlUtil.ReadBool(node, "bold");
        var font = XmlUtil.ReadString(node, "fontName");
        var size = XmlUtil.ReadInt(node, "fontSize", 16);
        var color = XmlUtil.ReadColor(node, "color", Color.Black).WithAlpha(XmlUtil.ReadFloat(node, "alpha", 1));
        var style = new FontInfo
        {
            name = XmlUtil.ReadString(node, "name"),
            text = XmlUtil.ReadString(node, "text"),
            // A bold face is a font of its own.
            fontName = (font == "" ? ZVUISettings.DefaultFontName : font) + (isBold ? "b" : ""),
            fontSize = size,
            fontStyle = (isBold ? FontStyle.Bold : 0) | (XmlUtil.ReadBool(node, "italic") ? FontStyle.Italic : 0),
            fontColor = color,
            opacity = color.A,
            lineSpacing = size == 0 ? 1 : XmlUtil.ReadFloat(node, "lineSpacing") / size + 1,
            underline = XmlUtil.ReadBool(node, "underline"),
            outlineColor = XmlUtil.ReadColor(node, "strokeColor", Color.Clear),
            outlineOffset = new Vector2(XmlUtil.ReadInt(node, "strokeSize")),
            isOutline8 = XmlUtil.ReadBool(node, "outline8"),
            shadowColor = XmlUtil.ReadColor(node, "shadowColor", Color.Clear),
            shadowOffset = XmlUtil.ReadVector2(node, "shadowOffset", Vector2.Zero),
        };
        style.outline = style.outlineColor.A > 0;
        style.shadow = style.shadowColor.A > 0;
        if (XmlUtil.ReadString(node, "customData").Replace(" ", "").Split(',') is [var from, var to])
        {
            style.gradient = true;
            style.gradientFromColor = Str2Color(from, color);
            style.gradientToColor = Str2Color(to, color);
        }
        return style;
    }
}
