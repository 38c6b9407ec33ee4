using System.Numerics;
using Client.UI.Framework.Styles;
using Engine;
using Engine.UI.Texts;

namespace Client.UI.Framework.Statuses;

/// <summary>One look of a text.</summary>
sealed class ZVUIStatusDataText : ZVUIStatusData
{
    /// <summary>The id that the object's ZVDynDoc shows.</summary>
    public int textId;

    /// <summary>The wording that the designer gave as a sample. It is never shown.</summary>
    public string text = "";

    public string fontName = ZVUISettings.DefaultFontName;
    public int fontSize = 20;
    public Color color = Color.White;
    public FontStyle fontStyle;
    public bool gradient, shadow, outline;
    public Color[] gradientColor = [];
    public Vector2 shadowOffset, outlineOffset;
    public Color shadowColor, outlineColor;

    public override void CloneValue(ZVUIStatusData source)
    {
        base.CloneValue(source);
        if (source is not ZVUIStatusDataText other) return;
        textId = other.textId;
        text = other.text;
        CopyStyle(other);
    }

    internal void CopyStyle(ZVUIStatusDataText other)
    {
        fontName = other.fontName;
        fontSize = other.fontSize;
        color = other.color;
        fontStyle = other.fontStyle;
        gradient = other.gradient;
        gradientColor = [.. other.gradientColor];
        shadow = other.shadow;
        shadowOffset = other.shadowOffset;
        shadowColor = other.shadowColor;
        outline = other.outline;
        outlineOffset = other.outlineOffset;
        outlineColor = other.outlineColor;
    }

    /// <summary>The values of an effect that the style lacks stay empty, so that two looks without it are equal.</summary>
    internal void TakeStyle(ZVUIFontStyleMgr.FontInfo style)
    {
        fontName = style.fontName;
        fontSize = style.fontSize;
        color = style.fontColor;
        fontStyle = style.fontStyle;
        if (style.gradient)
        {
            gradient = true;
            gradientColor = [style.gradientFromColor, style.gradientToColor];
        }
        if (style.shadow)
        {
            shadow = true;
            shadowOffset = style.ShadowDistance;
            shadowColor = style.shadowColor;
        }
        if (style.outline)
        {
            outline = true;
            outlineOffset = style.outlineOffset;
            outlineColor = style.outlineColor;
        }
    }
}
