using Client.UI.Framework;
using Engine.UI.Layout;

namespace Client.Tools.Xml.Pages;

/// <summary>The window's root. The name main_city gives the object "MainCity_uiwindow".</summary>
sealed class XmlWin : XmlWholePage
{
    public override void OnGenerate(RectTransform parent) =>
        GenerateStretched(parent, ZVUIUtils.Under2Camel(name) + ZVUIManager.WINDOW_END);
}
