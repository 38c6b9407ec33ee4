/*
 * Puts a ZVUIEffect on a plain object and hands it the path, order and modes from the XML, without
 * loading the effect itself. OnParse must run first, since OnGenerate copies the fields it reads,
 * and OnDecorate then lays out the object that OnGenerate made.
 */
using System.Numerics;
using System.Xml;
using Client.UI.Facade;
using Client.UI.Widgets;
using Engine.UI.Layout;

using static Client.UI.Framework.Xml.XmlUtil;

namespace Client.Tools.Xml.Controls;

/// <summary>The place of an effect, which is loaded when the window shows.</summary>
sealed class XmlEffect : XmlBase
{
    string effectPath = "", displayStyle = "";
    bool isPanel, isUI, asyncLoad;
    int order;
    float scale_size;

    public override void OnParse(XmlNode node)
    {
        base.OnParse(node);
        // Here "st" is the effect's path and goes into a field of its own, not into style.
        effectPath = ReadString(node, "st");
        displayStyle = ReadString(node, "display", "normal");
        order = ReadInt(node, "order");
        scale_size = ReadFloat(node, "scale", 1);
        isPanel = ReadPanel(node);
        isUI = ReadBool(node, "is_ui");
        asyncLoad = ReadBool(node, "async");
    }

    public override void OnGenerate(RectTransform parent)
    {
        var effect = BindComponent<ZVUIEffect>(GeneratePlain(parent, name + "_eff"))!;
        effect.asyncLoad = asyncLoad;
        effect.m_effect_path = effectPath;
        effect.m_order = order;
        effect.renderAsUI = isUI;
        if (isPanel) SetUpPanel();
        // One factor scales all three axes; without "scale" it is 1.
        rooter.LocalScale = new Vector3(scale_size);
    }

    public override void OnDecorate()
    {
        base.OnDecorate();
        LayOut();
        ZVUINew.SetDisplayStyle(rooter, displayStyle);
    }
}
