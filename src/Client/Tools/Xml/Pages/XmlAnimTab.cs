/*
 * Reads the animation and its duration for a group of tabs, then adds a ZVUIAlphaTabGroup that
 * carries the duration. A missing or unknown animation stops parsing with a FormatException, so
 * OnDecorate can add the alpha group without checking animType.
 */
using System.Xml;
using Client.UI.Widgets.Tabs;

using static Client.UI.Framework.Xml.XmlUtil;

namespace Client.Tools.Xml.Pages;

/// <summary>Tabs that fade. All of them show until a script chooses one.</summary>
sealed class XmlAnimTab : XmlTabs
{
    public enum AnimType { alpha }

    float duration;

    public AnimType animType { get; private set; }

    public override void OnParse(XmlNode node)
    {
        base.OnParse(node);
        animType = ReadAnimType(node, "anim");
        // A tab group without "duration" fades with a value of 0.3.
        duration = ReadFloat(node, "duration", 0.3f);
    }

    public override void OnDecorate()
    {
        base.OnDecorate();
        LayOut();
        AddGroup<ZVUIAlphaTabGroup>().animDuration = duration;
    }

    /// <summary>
    /// The match is exact, so "Alpha" is rejected like any other unknown word.
    /// </summary>
    AnimType ReadAnimType(XmlNode node, string attribute) => ReadString(node, attribute) switch
    {
        "alpha" => AnimType.alpha,
        "" => throw new FormatException($"anim_tab needs {attribute}=\"alpha\": name={name}"),
        var other => throw new FormatException($"anim_tab knows only the animation \"alpha\": anim={other}, name={name}"),
    };
}
