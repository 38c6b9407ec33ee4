using System.Collections;
using System.Xml;
using Client.UI.Framework.Styles;
using Client.UI.Framework.Xml;
using Client.UI.Widgets.Texts;
using Engine.Objects;
using Engine.UI.Meshes;
using Engine.UI.Texts;

namespace Client.UI.Framework.Statuses;

/// <summary>The looks of a text, which may also differ in their wording, font, colour and effects.</summary>
sealed class ZVUIStatusText : ZVUIStatusTrans
{
    [Setting] public bool maskTextId, maskFont, maskFontSize, maskColor, maskFontStyle, maskGradient, maskShadow, maskOutline;

    /// <summary>Tells the builder that the looks have different wordings, and so need an id each.</summary>
    [Setting] public bool maskText;

    [Setting] internal new List<ZVUIStatusDataText> Looks { get; set => SetLooks(ref field, value); } = [];

    private protected override IList Records => Looks;

    IEnumerable<ZVUIStatusDataText> VisibleLooks =>
        Looks.Where(static look => look is { IsVisible: true, Names: not ([] or [STATUS_OTHER]) });

    /// <summary>Sets the text id of the look that has this name.</summary>
    public void SetTextId(string name, int id)
    {
        if (name == STATUS_OTHER || GetStatusData(name) is not ZVUIStatusDataText look) return;
        look.textId = id;
        maskTextId = VisibleLooks.Any(other => other.textId != id);
    }

    /// <summary>Appends two entries for each visible look: its first name, and all its names with commas between them.</summary>
    public void GetStatusNameList4DocId(List<string> list)
    {
        foreach (var look in VisibleLooks) list.AddRange(look.Names[0], string.Join(',', look.Names));
    }

    /// <summary>The first name of the current look; null unless that is visible.</summary>
    public string? GetCurStatusMainName() => VisibleLooks.FirstOrDefault(look => look.Names.Contains(CurStatus))?.Names[0];

    internal override ZVUIStatusData GetNewStatus() => new ZVUIStatusDataText();

    internal override void SetStatus(ZVUIStatusData data)
    {
        base.SetStatus(data);
        if (data is not ZVUIStatusDataText { IsVisible: true } look) return;

        if (maskTextId && Get<ZVDynDoc>() is { } doc && doc.m_id != look.textId)
        {
            doc.m_id = look.textId;
            doc.LookUp();
        }
        if (Get<Text>() is not { } text) return;
        if (maskFont) text.Font = ZVUIManager.LoadFont(look.fontName);
        if (maskFontSize) text.FontSize = look.fontSize;
        if (maskColor) text.Color = look.color;
        if (maskFontStyle) text.FontStyle = look.fontStyle;
        if (maskGradient) TextEffects.SetGradient(SceneObject, look.gradient, look.gradientColor);
        if (maskShadow) TextEffects.Set<Shadow>(SceneObject, look.shadow, look.shadowOffset, look.shadowColor);
        if (maskOutline) TextEffects.Set<Outline>(SceneObject, look.outline, look.outlineOffset, look.outlineColor);
    }

    internal override void ParseStatus(ZVUIStatusData data, XmlNode node, bool isDefault, ZVUIStatusData ownData)
    {
        base.ParseStatus(data, node, isDefault, ownData);
        var look = (ZVUIStatusDataText)data;
        var own = (ZVUIStatusDataText)ownData;
        look.text = XmlUtil.ReadString(node, "txt", own.text);
        if (!XmlUtil.HasAttr(node, "st")) look.CopyStyle(own);
        else look.TakeStyle(ZVUIFontStyleMgr.GetFontInfo(XmlUtil.ReadString(node, "st")) ?? ZVUIFontStyleMgr.Unstyled);
        if (isDefault) return;

        maskText |= XmlUtil.HasAttr(node, "txt") && look.IsVisible;
        maskFont |= look.fontName != own.fontName;
        maskFontSize |= look.fontSize != own.fontSize;
        maskColor |= look.color != own.color;
        maskFontStyle |= look.fontStyle != own.fontStyle;
        maskGradient |= !look.gradientColor.SequenceEqual(own.gradientColor);
        maskShadow |= (look.shadow, look.shadowOffset, look.shadowColor) != (own.shadow, own.shadowOffset, own.shadowColor);
        maskOutline |= (look.outline, look.outlineOffset, look.outlineColor) != (own.outline, own.outlineOffset, own.outlineColor);
    }
}
