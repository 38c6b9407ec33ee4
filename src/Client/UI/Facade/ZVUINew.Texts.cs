using System.Globalization;
using Client.Common.Json;
using Client.UI.Widgets.Texts;
using Engine.Objects;
using Engine.UI.Texts;

namespace Client.UI.Facade;

/// <summary>Labels, and the table of their texts.</summary>
static partial class ZVUINew
{
    /// <summary>Fills the slot of the target's text from the table. A label without one shows str itself.</summary>
    public static void SetTextOneStr(string? str, Transform? trans, string? path)
    {
        if (!CheckCompFail(ref trans, path, out ZVDynDoc? doc)) doc.SetLocalTextOneStr(str);
        else trans?.Get<Text>()?.Content = str ?? "";
    }

    /// <summary>Replaces the table of texts by a JSON object of id and text. A key that is no number counts as 0, and a double id throws.</summary>
    public static void SetDocLabelData(string strLabel)
    {
        var (json, texts) = (new JSONObject(strLabel), new Dictionary<int, string>());
        foreach (var key in json.keys) texts.Add(int.TryParse(key, CultureInfo.InvariantCulture, out var id) ? id : 0, json[key]?.AsString ?? "");
        SetDocLabelData(texts);
    }

    public static void SetDocLabelData(Dictionary<int, string> dictLabel) => ZVDynDoc.SetDocLabel(dictLabel);
}
