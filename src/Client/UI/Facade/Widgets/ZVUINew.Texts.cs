using System.Globalization;
using System.Numerics;
using Client.Common.Json;
using Client.Diagnostics;
using Client.UI.Framework;
using Client.UI.Framework.Statuses;
using Client.UI.Kit;
using Client.UI.Widgets.Texts;
using Engine.Objects;
using Engine.UI.Controls;
using Engine.UI.Texts;

namespace Client.UI.Facade;

// Labels: their texts, their measures, and the table of texts by id.
static partial class ZVUINew
{
    static TextGenerator _tempTextGenerator => field ??= new TextGenerator();

    public static void SetUGUIText(string?[]? strs, Transform? trans, string? path = null) =>
        Find<Text>(trans, path)?.Content = strs?.FirstOrDefault() ?? "";

    /// <summary>Fills the slots of the target's text from the table. A label without one shows the first string itself.</summary>
    public static void SetText(string?[]? strs, Transform? trans, string? path = null)
    {
        if (!CheckCompFail(ref trans, path, out ZVDynDoc? doc)) doc.SetLocalText(strs);
        else SetUGUIText(strs, trans);
    }

    /// <summary>SetText with one string, which needs no list.</summary>
    public static void SetTextOneStr(string? str, Transform? trans, string? path = null)
    {
        if (!CheckCompFail(ref trans, path, out ZVDynDoc? doc)) doc.SetLocalTextOneStr(str);
        else trans?.Get<Text>()?.Content = str ?? "";
    }

    /// <summary>The text of a label or an input field. An image text gives its laid-out text.</summary>
    public static string GetText(Transform? trans, string? path = null)
    {
        if (GetTrans(trans, path) is not { } target) return "";
        var text = target.Get<Text>()?.LaidOut ?? target.Get<InputField>()?.Text;
        if (text == null) Debuger.LogError("Text Component null");
        return text ?? "";
    }

    /// <summary>The font size; -1 without a label.</summary>
    public static int GetTextFont(Transform? trans, string? path = null) => Find<Text>(trans, path)?.FontSize ?? -1;

    /// <summary>
    /// The length in UTF-16 units. On an object that has both, a plain input field is preferred to the
    /// label, and the label to an emoji field.
    /// </summary>
    public static int GetTextLength(Transform? trans, string? path = null)
    {
        var input = Find<InputField>(trans, path);
        if (input is not (null or EmojiInputField)) return input.Text.Length;
        return (Find<Text>(trans, path)?.LaidOut ?? input?.Text)?.Length ?? 0;
    }

    /// <summary>Sets the text, cut with "…" if it doesn't fit. The cut never splits a tag or an emoji.</summary>
    public static void SetUGUITextWithEllipsis(string value, Transform? trans, string? path = null)
    {
        const int roomForEllipsis = 3;
        if (Find<Text>(trans, path) is not { } text) return;
        _tempTextGenerator.Generate(value, text.GetSettings(text.RectTransform.Rect.Size));
        var visible = _tempTextGenerator.VisibleCount;
        if (visible < value.Length)
        {
            var cut = RichTextCut.For(text, value);
            if (cut.CountWithin(visible) < cut.Count) value = cut.First(cut.CountWithin(visible - roomForEllipsis)) + "…";
        }
        text.Content = value;
    }

    public static Vector2 GetUGUITextPreferredSize(Transform? trans, string? path = null) =>
        Find<Text>(trans, path) is { } text ? new Vector2(text.PreferredWidth, text.PreferredHeight) : Vector2.Zero;

    /// <summary>The height that the label's text needs, in canvas units, rounded up.</summary>
    public static int CalculateLabelHeight(Transform? trans, string? path = null)
    {
        if (GetTransOrLog(trans, path) is not { } target) return 0;
        if (target.Get<Text>() is { } text)
            return (int)MathF.Ceiling(HeightOf(text, text.LaidOut, text.GetSettings(text.RectTransform.Rect.Size)));
        Debuger.LogError("CalculateLabelHeight: text component is null");
        return 0;
    }

    /// <summary>The height of one line in the label's font and style.</summary>
    public static float CalculateMinTextHeight(Text? text)
    {
        if (text == null) return 0;
        var settings = text.GetSettings(Vector2.Zero) with { HorizontalOverflow = true, VerticalOverflow = true, OutOfBounds = true };
        return HeightOf(text, "中Ap", settings);
    }

    public static Vector2 GetLabelPrintedSize(Transform? trans, string? path = null) =>
        Find<KitLabel>(trans, path)?.PrintedSize ?? Vector2.Zero;

    /// <summary>The underlined words under the last touch; null if it touched none.</summary>
    public static string? GetUnderLineString(Transform? trans) =>
        Find<ZVUIImgText>(trans)?.GetUnderlineStringAtScreenPos(ZVUIManager.GetTouchScreenPos());

    /// <summary>Applies to labels that are created from now on.</summary>
    public static void SetAllTextUseUnitWord(bool useUnitWord) => ZVUIImgText.UseUnitWord = useUnitWord;

    public static bool GetTextUseUnitWord(ZVUIImgText? text) => LogIfMissing(text)?.GetUseUnitWord() ?? false;

    public static void SetTextUseUnitWord(ZVUIImgText? text, bool useUnitWord) => LogIfMissing(text)?.SetUseUnitWord(useUnitWord);

    /// <summary>Does nothing: a label's template decides about emoji.</summary>
    public static void SetUseEmoji(bool active, Transform? trans, string? path = null) { }

    /// <summary>
    /// Replaces the table of texts by a JSON object of id and text. A key that is no number counts as 0, and a double id throws.
    /// </summary>
    public static void SetDocLabelData(string strLabel)
    {
        var json = new JSONObject(strLabel);
        var texts = new Dictionary<int, string>();
        foreach (var key in json.keys)
            texts.Add(int.TryParse(key, CultureInfo.InvariantCulture, out var id) ? id : 0, json[key]?.AsString ?? "");
        SetDocLabelData(texts);
    }

    public static void SetDocLabelData(Dictionary<int, string> dictLabel) => ZVDynDoc.SetDocLabel(dictLabel);

    /// <summary>Binds text ids to the labels below trans. Each line is "path id", or "path:status id" for a look of trans itself.</summary>
    public static void SetTextsEditor(string doc_raw, Transform? trans)
    {
        if (trans == null) return;
        foreach (var line in doc_raw.Split('\n'))
        {
            if (TransDocItem.Parse(line) is not { } item || trans.Find(item.m_path) is not { } label) continue;
            var doc = label.SceneObject.GetOrAdd<ZVDynDoc>();
            doc.m_id = item.m_id;
            if (item.m_status != null && trans.Get<ZVUIStatusText>() is { } looks)
            {
                looks.SetTextId(item.m_status, item.m_id);
                doc.hasStatus = true;
            }
            doc.LookUp();
        }
    }

    /// <summary>The generator measures in pixels; the result is in canvas units.</summary>
    static float HeightOf(Text label, string text, in TextSettings settings) =>
        _tempTextGenerator.PreferredHeight(text, settings) / label.PixelsPerUnit;

    static ZVUIImgText? LogIfMissing(ZVUIImgText? text)
    {
        if (text != null) return text;
        Debuger.LogError("[ZVUINew] ZVUIImgText is null!!!");
        return null;
    }

    sealed record TransDocItem(int m_id, string m_path, string? m_status)
    {
        /// <summary>Null for a line without a numeric id.</summary>
        public static TransDocItem? Parse(string line)
        {
            if (line.Split(' ') is not [var path, var number, ..] || !int.TryParse(number, CultureInfo.InvariantCulture, out var id))
                return null;
            var colon = path.IndexOf(':', StringComparison.Ordinal);
            return colon > 0 ? new(id, path[..colon], path[(colon + 1)..]) : new(id, path, null);
        }
    }
}
