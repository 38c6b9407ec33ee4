/*
 * Generates a page stretched over its parent, then applies the alpha read in parsing to its
 * style's background image.
 */
using System.Xml;
using Client.UI.Framework;
using Engine.UI.Layout;
using Engine.UI.Meshes;

using static Client.UI.Framework.Xml.XmlUtil;

namespace Client.Tools.Xml.Pages;

/// <summary>A page through which the windows behind it show.</summary>
sealed class XmlPop : XmlWholePage
{
    float alpha;

    public override void OnParse(XmlNode node)
    {
        base.OnParse(node);
        style = ReadString(node, "st", "win_bg_transparent_root");
        alpha = ReadFloat(node, "alpha", 1);
    }

    public override void OnGenerate(RectTransform parent)
    {
        GenerateStretched(parent, name + "_pop_page");
        // The background is made below rooter, which GenerateStretched sets, so this must come
        // second.
        if (ZVUIUtils.First<Image>(AddBackground()) is { } shade) shade.Color = shade.Color.WithAlpha(alpha);
    }
}
