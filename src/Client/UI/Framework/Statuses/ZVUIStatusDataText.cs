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
        (textId, text) = (other.textId, other.text);
        CopyStyle(other);
    }

    internal void CopyStyle(ZVUIStatusDataText other)
    {
        (fontName, fontSize, color, fontStyle) = (other.fontName, other.fontSize, other.color, other.fontStyle);
        (gradient, gradientColor) = (other.gradient, [.. other.gradientColor]);
        (shadow, shadowOffset, shadowColor) = (other.shadow, other.shadowOffset, other.shadowColor);
        (outline, outlineOffset, outlineColor) = (other.outline, other.outlineOffset, other.outlineColor);
    }

    /// <summary>The values of an effect that the style lacks stay empty, so that two looks without it are equal.</summary>
    internal void TakeStyle(ZVUIFontStyleMgr.FontInfo style)
    {
        (fontName, fontSize, color, fontStyle) = (style.fontName, style.fontSize, style.fontColor, style.fontStyle);
        if (style.gradient) (gradient, gradientColor) = (true, [style.gradientFromColor, style.gradientToColor]);
        if (style.shadow) (shadow, shadowOffset, shadowColor) = (true, style.ShadowDistance, style.shadowColor);
        if (style.outline) (outline, outlineOffset, outlineColor) = (true, style.outlineOffset, style.outlineColor);
    }
}
