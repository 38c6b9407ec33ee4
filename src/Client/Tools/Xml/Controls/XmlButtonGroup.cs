using System.Xml;
using Engine;
using Engine.Objects;
using Engine.UI.Layout;

using static Client.UI.Framework.Xml.XmlUtil;

namespace Client.Tools.Xml.Controls;

/// <summary>The base of the two kinds of button group. Their styles have the children "1_group_btn", "2_group_btn" and so on.</summary>
abstract class XmlButtonGroup : XmlBase
{
    protected const string Ending = "_btn_group";

    protected string sound = "";
    string tabName = "";

    public override void OnParse(XmlNode node)
    {
        base.OnParse(node);
        tabName = ReadString(node, "names");
        style = ReadString(node, "st");
        sound = ClickAttributes.ReadSound(node, "sound", style);
    }

    public override void OnDecorate()
    {
        base.OnDecorate();
        LayOut();
    }

    /// <summary>
    /// Makes the style's instance and names its buttons. Unless the style has a group already, a new one gets each button bound.
    /// </summary>
    protected void GenerateByStyle<T>(RectTransform parent, Action<T, Transform> bind) where T : Component, new()
    {
        GenerateByBounds("ButtonGroup/" + style, parent, Ending, sound);
        var names = tabName.Split(',');
        if (names.Length > rooter.ChildCount) Log.Error("ui", "Error: buttonGroup组件填写的names数量超过了st设定的prefab的tab数量");
        if (names.Length < rooter.ChildCount) Log.Error("ui", "Error: buttonGroup组件填写的names数量少于st设定的prefab的tab数量");

        // All buttons are found before any is renamed, because a new name may be a number too.
        var buttons = names.Take(rooter.ChildCount).Select((_, i) => rooter.Find($"{i + 1}_group_btn")).ToList();
        var group = rooter.Get<T>() == null ? rooter.SceneObject.Add<T>() : null;
        foreach (var (i, button) in buttons.Index())
        {
            if (button == null) Log.Error("ui", $"prefab节点：{style}错误：不存在节点{i + 1}_group_btn");
            button?.Name = names[i].ToLowerInvariant().Replace(' ', '_') + "_group_btn";
            if (button != null && group != null) bind(group, button);
        }
    }
}
