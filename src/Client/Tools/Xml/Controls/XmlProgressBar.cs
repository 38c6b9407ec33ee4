/*
 * Creates a progress bar from a required style and stretches the bars inside it to the element's
 * size. OnGenerate does nearly all the work: it resizes each active bar, measures the result and
 * takes that as the element's size, so OnDecorate only has to lay it out.
 */
using System.Numerics;
using System.Xml;
using Client.Common;
using Client.UI.Framework;
using Client.UI.Framework.Xml;
using Client.UI.Widgets;
using Engine.UI.Layout;

namespace Client.Tools.Xml.Controls;

sealed class XmlProgressBar : XmlBase
{
    public override void OnParse(XmlNode node)
    {
        base.OnParse(node);
        style = XmlUtil.ReadString(node, "st");
    }

    public override void OnGenerate(RectTransform parent)
    {
        var instance = RequireStyle("ProgressBar/" + style, parent);
        foreach (var bar in new Each<ZVUIProgressBar>(instance, Reach.All))
        {
            if (!bar.SceneObject.Active || bar.slideArea == null) continue;

            // The slide area keeps its distance from the background's edges.
            Resize(bar.slideArea, bar.background == null ? Vector2.Zero : bar.slideArea.Rect.Size - bar.background.Rect.Size);
            // The background comes second because the slide area's margin is measured against its
            // old width. With widths 200 and 190 and a size of 300, the slide area becomes 300 -
            // 10 = 290; the other order would leave it at 190.
            if (bar.background != null) Resize(bar.background, Vector2.Zero);
        }
        // Measured after resizing, and inactive parts count too, so the size taken can differ from
        // the one in the XML.
        TakeSize(ZVUIUtils.GetUIBounding(instance, instance, considerInactive: true, excludeParent: true));
        Adopt(instance, name + "_progress_bar");
    }

    public override void OnDecorate()
    {
        base.OnDecorate();
        LayOut();
    }

    /// <summary>An axis for which the element has no size stays as it is.</summary>
    void Resize(RectTransform part, Vector2 extra) =>
        ZVUIUtils.SetSize(part, new Vector2(size.X > 0 ? size.X + extra.X : part.Rect.Width,
            size.Y > 0 ? size.Y + extra.Y : part.Rect.Height));
}
