using System.Xml;
using Client.UI.Framework.Xml;
using Client.UI.Widgets;
using Engine.UI.Layout;

namespace Client.Tools.Xml.Controls;

/// <summary>A slot for a reward. All slots have one style; "st" only names the look that the preview shows.</summary>
sealed class XmlReward : XmlBase
{
    string editorRewardStyle = "";

    public override void OnParse(XmlNode node)
    {
        base.OnParse(node);
        editorRewardStyle = XmlUtil.ReadString(node, "st", "default_reward");
    }

    public override void OnGenerate(RectTransform parent)
    {
        Adopt(RequireStyle("Reward/default_reward", parent), name + "_reward");
        BindComponent<ZVUIReward>(rooter)!.editorRewardStyle = editorRewardStyle;
        ZVUIEvent.Bind(rooter.SceneObject);
    }

    public override void OnDecorate()
    {
        base.OnDecorate();
        LayOut();
    }
}
