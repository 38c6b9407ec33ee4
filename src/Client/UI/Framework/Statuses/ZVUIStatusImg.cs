using System.Collections;
using System.Xml;
using Client.UI.Facade;
using Client.UI.Framework.Xml;
using Engine.Objects;

namespace Client.UI.Framework.Statuses;

/// <summary>The looks of an image, which may also differ in their sprite.</summary>
sealed class ZVUIStatusImg : ZVUIStatusTrans
{
    [Setting] public bool maskSprite;

    [Setting] internal new List<ZVUIStatusDataImg> Looks { get; set => SetLooks(ref field, value); } = [];

    private protected override IList Records => Looks;

    internal override ZVUIStatusData GetNewStatus() => new ZVUIStatusDataImg();

    internal override void SetStatus(ZVUIStatusData look)
    {
        base.SetStatus(look);
        if (maskSprite && look.IsVisible) ZVUINew.SetImg(((ZVUIStatusDataImg)look).sprite, Transform, null);
    }

    internal override void ParseStatus(ZVUIStatusData look, XmlNode node, bool isDefault, ZVUIStatusData own)
    {
        base.ParseStatus(look, node, isDefault, own);
        ((ZVUIStatusDataImg)look).sprite = XmlUtil.ReadString(node, "sp", ((ZVUIStatusDataImg)own).sprite);
        maskSprite |= !isDefault && XmlUtil.HasAttr(node, "sp");
    }
}
