/*
 * Builds a picture from its XML node: OnParse reads the attributes, OnGenerate creates the graphic
 * and, with "clk", makes it a button, and OnDecorate applies padding, layout and display style.
 * The sprite's name and default icon are only kept here, as properties that others can read but
 * not set.
 */
using System.Numerics;
using System.Xml;
using Client.UI.Facade;
using Client.UI.Framework.Statuses;
using Client.UI.Widgets;
using Client.UI.Widgets.Layout;
using Engine;
using Engine.UI.Layout;
using Engine.UI.Meshes;

using static Client.UI.Framework.Xml.XmlUtil;

namespace Client.Tools.Xml.Controls;

/// <summary>A picture, which may be a button, or with "remove_img" an invisible one. WindowBuilder gives it its sprite.</summary>
sealed class XmlImg : XmlBase
{
    ClickAttributes _click = null!;
    Vector2 pivot;
    Border border = null!;
    string flip = "", extSrc = "", extDst = "", displayStyle = "", sound = "";
    float angle, alpha;
    bool removeImg;

    public string spriteName { get; private set; } = "";
    public string defaultIcon { get; private set; } = "";

    public override void OnParse(XmlNode node)
    {
        base.OnParse(node);
        _click = new ClickAttributes(node, "cs");
        pivot = ReadPivot(node, "pt", new Vector2(0.5f));
        border = ReadRectOffset(node, "border", new Border())!;
        spriteName = ReadString(node, "sp");
        defaultIcon = ReadString(node, "default_icon");
        flip = ReadString(node, "flip");
        removeImg = ReadBool(node, "remove_img");
        angle = ReadFloat(node, "angle");
        alpha = ReadFloat(node, "alpha", 1);
        displayStyle = ReadString(node, "display", "normal");
        extSrc = ReadString(node, "ext_src");
        extDst = ReadString(node, "ext_dst");
        // Here "st" names the click sound, not a style; without it the sprite's name serves.
        sound = ClickAttributes.ReadSound(node, "st", spriteName);
        // A depth still at -1 after the base's parsing becomes 0, and other depths stay.
        if (depth == -1) depth = 0;
    }

    public override void OnGenerate(RectTransform parent)
    {
        // "remove_img" has an effect only together with "clk": a picture that takes no clicks is
        // made as an image anyway.
        var graphic = removeImg && _click.click ? GenEmptyButton(parent) : GenImage(parent);
        var rect = graphic.RectTransform;
        rect.Pivot = pivot;
        // Turns the picture around its pivot, within its own plane.
        rect.LocalEuler = new Vector3(0, 0, angle);
        Adopt(rect, name + (_click.click ? "_btn" : "_img"));
        if (!_click.click) return;
        // With the graphic as target, the feedback tints this picture alone and not the graphics
        // of its children.
        _click.MakeButton(rect, sound, graphic);
        _click.SetArea(rect);
    }

    public override void OnDecorate()
    {
        base.OnDecorate();
        // Set before LayOut runs, so that the layout counts it.
        Layout.padding = border;
        Extend(extSrc, extDst);
        LayOut();
        ZVUINew.SetDisplayStyle(rooter, displayStyle);
    }

    /// <summary>
    /// Each call adds a new component to rooter.
    /// </summary>
    protected override ZVUIStatusTrans GetStatus() => rooter.SceneObject.Add<ZVUIStatusImg>();

    static Graphic GenEmptyButton(RectTransform parent) => Create(parent, "").SceneObject.Add<ZVUIEmptyButton>();

    Graphic GenImage(RectTransform parent)
    {
        var image = Create<Image>(parent, "");
        image.Color = Color.White.WithAlpha(alpha);
        // Without "clk" the picture takes no raycasts, so it doesn't catch clicks meant for what
        // lies behind it.
        image.RaycastTarget = _click.click;
        // Other values, the empty text included, add no flip component.
        if (flip is "h" or "v")
            image.SceneObject.Add<ZVUIImageFlip>().FlipType = flip == "h"
                ? ZVUIImageFlip.EFlipType.Horizontal
                : ZVUIImageFlip.EFlipType.Vertical;
        return image;
    }
}
