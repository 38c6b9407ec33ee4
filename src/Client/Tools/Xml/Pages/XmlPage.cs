/*
 * Builds a full page stretched over its parent, with a styled background whose shade and picture
 * the XML can change. OnGenerate applies both only if AddBackground returns a background;
 * otherwise alpha, bg and bg_default have no effect.
 */
using System.Xml;
using Client.UI.Facade;
using Client.UI.Framework;
using Client.UI.Widgets.Texts;
using Engine.UI.Layout;
using Engine.UI.Meshes;

using static Client.UI.Framework.Xml.XmlUtil;

namespace Client.Tools.Xml.Pages;

/// <summary>A page that covers what lies behind its window.</summary>
sealed class XmlPage : XmlWholePage
{
    float alpha;
    string bg = "", bgDefault = "";

    public override void OnParse(XmlNode node)
    {
        base.OnParse(node);
        style = ReadString(node, "st", "win_bg_icon_root");
        alpha = ReadFloat(node, "alpha", 1);
        bg = ReadString(node, "bg");
        bgDefault = ReadString(node, "bg_default");
    }

    public override void OnGenerate(RectTransform parent)
    {
        GenerateStretched(parent, name + "_full_page");
        if (AddBackground() is not { } background) return;
        // Alpha affects only the image called "black_bg_sp", and a style without one is accepted.
        if (ImageNamed("black_bg_sp", background) is { } shade) shade.Color = shade.Color.WithAlpha(alpha);
        ReplaceBg(background);
    }

    void ReplaceBg(RectTransform background)
    {
        if (ImageNamed("bg_icon", background) is not { } image) return;
        var icon = image.Get<ZVIcon>();
        if (bg != "") icon?.SetIconName(bg, isStatic: false, isEditor: true);
        if (bgDefault != "") icon?.DefaultIconName = bgDefault;
        // The sprite is set directly, even if the image has no ZVIcon. If bg can't be loaded,
        // bgDefault is tried, and with both names empty the style's own picture stays.
        if (bg + bgDefault != "") image.Sprite = ZVUITextureIndex.LoadSprite(bg) ?? ZVUITextureIndex.LoadSprite(bgDefault);
    }

    /// <summary>
    /// Inactive objects are searched too. The result is null if the object is missing or has no
    /// Image.
    /// </summary>
    static Image? ImageNamed(string objectName, RectTransform background) =>
        ZVUINew.FindTrans(background, objectName, include_unactive: true)?.Get<Image>();
}
