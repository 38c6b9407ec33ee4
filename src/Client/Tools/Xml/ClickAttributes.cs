using System.Numerics;
using System.Xml;
using Client.UI.Framework;
using Client.UI.Widgets;
using Engine;
using Engine.UI.Layout;
using Engine.UI.Meshes;

using static Client.UI.Framework.Xml.XmlUtil;

namespace Client.Tools.Xml;

/// <summary>The attributes with which several kinds of element become buttons.</summary>
/// <param name="usualEffect">The kind's feedback when "option" isn't given.</param>
sealed class ClickAttributes(XmlNode node, string usualEffect)
{
    public readonly bool click = ReadBool(node, "clk");
    public readonly float btnScale = ReadFloat(node, "btn_scale", 0.85f);
    public readonly Color clickColor = ReadColor(node, "clk_color", defaultClkColor);

    readonly string clickEffect = ReadString(node, "option", usualEffect);
    readonly Vector2 clickSize = ReadVector2(node, "clk_size", Vector2.Zero), clickCenter = ReadVector2(node, "clk_center", Vector2.Zero);

    /// <summary>An attribute that names a sound, or the other text if it is missing or empty.</summary>
    public static string ReadSound(XmlNode node, string attribute, string otherwise) =>
        ReadString(node, attribute) is { Length: > 0 } given ? given : otherwise;

    /// <summary>
    /// Makes the object take clicks, with a sound and feedback. The feedback tints the target, or without one all graphics.
    /// </summary>
    public void MakeButton(RectTransform rect, string sound, Graphic? target = null)
    {
        ZVUIUtils.SetClickable(rect);
        ZVUIEvent.Bind(rect.SceneObject)!.clickSound = sound;
        SetClickEffect(rect, clickEffect, btnScale, clickColor, target);
    }

    /// <summary>The area counts from the object's size, so that must be set first.</summary>
    public void SetArea(RectTransform rect) => ZVUIUtils.SetClickArea(rect, clickSize, clickCenter);
}
