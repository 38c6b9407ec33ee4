using Engine.UI.Layout;

namespace Client.Tools.Xml.Pages;

/// <summary>A plain box, for spacing and grouping.</summary>
sealed class XmlEmpty : XmlBase
{
    public override void OnGenerate(RectTransform parent) => GeneratePlain(parent, name + "_empty");

    public override void OnDecorate()
    {
        base.OnDecorate();
        LayOut();
    }
}
