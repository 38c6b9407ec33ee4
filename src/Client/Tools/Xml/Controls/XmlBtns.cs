using Client.UI.Widgets.Tabs;
using Engine.UI.Layout;

namespace Client.Tools.Xml.Controls;

/// <summary>A row of buttons, each of which is a tab group with a selected and an unselected look.</summary>
sealed class XmlBtns : XmlButtonGroup
{
    public override void OnGenerate(RectTransform parent) =>
        GenerateByStyle<ZVUIButtonGroup>(parent, static (group, button) => group.BindTabGroup(button));
}
