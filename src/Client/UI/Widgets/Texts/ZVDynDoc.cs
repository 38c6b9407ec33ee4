using System.Globalization;
using System.Text.RegularExpressions;
using Client.Data;
using Client.Diagnostics;
using Client.UI.Framework.Statuses;
using Engine.Objects;
using Engine.UI.Texts;

namespace Client.UI.Widgets.Texts;

/// <summary>
/// Gives the label on its object the text of an id, from a table that scripts fill before the first window opens. A text with
/// slots waits for its arguments. Any other is written when the object is made, and the component then removes itself.
/// </summary>
sealed partial class ZVDynDoc : Behaviour
{
    static readonly Dictionary<int, string> doc_label = [];

    /// <summary>The ids of the texts that have slots.</summary>
    static readonly HashSet<int> set_replace = [];

    /// <summary>With 0, the component waits for an id and a call of LookUp.</summary>
    [Setting] public int m_id;

    /// <summary>Keeps the component after it has written, for looks that change the id.</summary>
    [Setting] public bool hasStatus;

    /// <summary>The id for which the label was last written.</summary>
    int _writtenId;

    string m_doc => doc_label.TryGetValue(m_id, out var text) ? text : $"id:{m_id}";

    [GeneratedRegex(@"\{([0-9]{1,2})\}")]
    static partial Regex Slot { get; }

    /// <summary>Replaces the table. Labels that have been written stay as they are.</summary>
    public static void SetDocLabel(Dictionary<int, string> texts)
    {
        doc_label.Clear();
        doc_label.EnsureCapacity(texts.Count);
        set_replace.Clear();
        set_replace.EnsureCapacity(texts.Count / 4);
        foreach (var (id, text) in texts)
            doc_label[id] = text.Contains("STRING", StringComparison.Ordinal) && set_replace.Add(id)
                ? DocmData.Slot.Replace(text, "{$1}")
                : text;
    }

    /// <summary>Writes the text of m_id, unless it has slots. This may destroy the component.</summary>
    public void LookUp()
    {
        _writtenId = m_id;
        if (set_replace.Contains(m_id)) return;
        SetLocalText();
        if (!hasStatus && Get<ZVUIStatusText>() is not { maskTextId: true }) DestroyNow();
    }

    /// <summary>Without arguments, the slots show as they are.</summary>
    public void SetLocalText(params string?[]? args)
    {
        _writtenId = m_id;
        Get<Text>()?.Content = args is null or [] ? m_doc : Format(args);
    }

    public void SetLocalTextOneStr(string? arg) => SetLocalText([arg]);

    protected override bool WakesHidden => true;

    protected override void Awake()
    {
        if (m_id != 0 && doc_label.ContainsKey(m_id)) LookUp();
    }

    /// <summary>Looks up an id that the object got only after Awake, or that the table lacked then.</summary>
    protected override void OnEnable()
    {
        if (m_id != _writtenId) LookUp();
    }

    /// <summary>A mistake in a translation must not break the window: the slots that have an argument are still filled.</summary>
    string Format(string?[] args)
    {
        try
        {
            return string.Format(CultureInfo.InvariantCulture, m_doc, args);
        }
        catch (FormatException)
        {
            Debuger.LogError($"[ZVDynDoc] The text {m_id} has a stray brace, or needs more than {args.Length} arguments: {m_doc}");
            return Slot.Replace(m_doc, slot =>
            {
                var index = int.Parse(slot.Groups[1].ValueSpan, CultureInfo.InvariantCulture);
                return index < args.Length ? args[index] ?? "" : slot.Value;
            });
        }
    }
}
