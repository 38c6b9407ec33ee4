using System.Globalization;
using Engine;
using Engine.Objects;

namespace Client.UI.Widgets.Lists;

/// <summary>How many entries of a template a control's preview shows.</summary>
sealed record EditorItem(string name, int num)
{
    public EditorItem() : this("", 0) { }

    /// <summary>
    /// Reads a text like "2:3,1": three entries of the panel's second child, then one of its first. A number without a child means the
    /// first. An empty text gives one entry of each child.
    /// </summary>
    internal static List<EditorItem> Parse(string? text, Transform panel)
    {
        if (string.IsNullOrEmpty(text))
            return [.. Enumerable.Range(0, panel.ChildCount).Select(i => new EditorItem(panel.Child(i).Name, 1))];
        var items = new List<EditorItem>();
        foreach (var entry in text.Split(','))
        {
            var parts = entry.Split(':');
            var count = 1;
            if (panel.ChildCount > 0 && parts.Length <= 2 && IsNumber(parts[0], out var number)
                && (parts.Length == 1 || IsNumber(parts[1], out count)))
                items.Add(new(panel.Child(number >= 1 && number <= panel.ChildCount ? number - 1 : 0).Name, count));
            else Log.Error("ui",
                $"The preview entry '{entry}' of '{panel.SceneObject.Path}' is skipped: it needs a template and the form NUMBER:COUNT");
        }
        return items;
    }

    internal static bool IsNumber(string text, out int number) => int.TryParse(text, CultureInfo.InvariantCulture, out number);
}
