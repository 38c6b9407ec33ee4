using System.Text;
using System.Text.RegularExpressions;
using Client.Script;
using Engine;
using Engine.Objects;
using Engine.UI.Pointers;
using Engine.UI.Texts;

namespace Client.Services.Consent;

/// <summary>Shows a text in which "{label@address}" stands for a link. The first two links are coloured, and a click opens them.</summary>
sealed partial class LinkedText : Behaviour, IPointerClickHandler
{
    const int MostLinks = 2;

    readonly List<(int Start, int End, string Address)> _links = [];            // by index in the shown text

    public void Show(string marked)
    {
        _links.Clear();
        var shown = new StringBuilder();
        var done = 0;
        foreach (Match link in Link().Matches(marked))
        {
            shown.Append(marked, done, link.Index - done);
            done = link.Index + link.Length;
            if (_links.Count == MostLinks)
            {
                shown.Append(link.Groups[1]);
                continue;
            }
            var start = shown.Length;
            shown.Append($"<color=#6fc3e8>{link.Groups[1]}</color>");
            _links.Add((start, shown.Length, link.Groups[2].Value));
        }
        var text = Require<Text>();
        text.Content = shown.Append(marked.AsSpan(done)).ToString();
        text.RaycastTarget = _links.Count > 0;
    }

    public void OnPointerClick(PointerEvent e)
    {
        var text = Require<Text>();
        if (!text.RectTransform.TryGetLocalPoint(e.Position, e.PressCamera, out var point)) return;
        point *= text.PixelsPerUnit;
        var layout = text.Generator;
        foreach (var (start, end, address) in _links)
            for (var i = start; i < Math.Min(end, layout.VisibleCount); i++)
            {
                var unit = layout.Units[i];
                var line = layout.Lines[layout.LineOf(i)];
                if (!new Rect(unit.X, line.Top - line.Height, unit.Width, line.Height).Contains(point)) continue;
                ZVUtil.OpenURL(address);
                return;
            }
    }

    [GeneratedRegex("{([^}]*)@([^}]*)}")]
    private static partial Regex Link();
}
