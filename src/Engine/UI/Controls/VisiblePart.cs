using System.Numerics;
using Engine.UI.Texts;

namespace Engine.UI.Controls;

/// <summary>
/// The range of a long text that an input field shows: whole lines, or what fits of a single line. It scrolls just far enough to show
/// the caret.
/// </summary>
struct VisiblePart
{
    public int Start, End;

    /// <summary>Scrolls to the caret. The layout is that of the whole text, and the room is in pixels.</summary>
    public void Follow(TextGenerator whole, Vector2 room, int caret, int length, bool multiLine)
    {
        Start = Math.Min(Start, length);
        if (multiLine) FollowLines(whole, room.Y, caret, length);
        else FollowUnits(whole, room.X, caret, length);
    }

    void FollowLines(TextGenerator whole, float height, int caret, int length)
    {
        var lines = whole.Lines;
        int first = whole.LineOf(Start), at = whole.LineOf(caret);
        if (at < 0) return;
        first = Math.Min(first, at);
        while (first < at && Reach(first, at) > height) first++;
        while (first > 0 && Reach(first - 1, lines.Length - 1) <= height) first--;          // scroll back while there is spare room
        var last = at;
        while (last + 1 < lines.Length && Reach(first, last + 1) <= height) last++;
        Start = lines[first].First;
        End = last + 1 < lines.Length ? lines[last + 1].First : length;

        float Reach(int from, int to) => whole.Lines[from].Top - whole.Lines[to].Top + whole.Lines[to].Height - LineBreaker.Slack;
    }

    void FollowUnits(TextGenerator whole, float width, int caret, int length)
    {
        var units = whole.Units;
        width += LineBreaker.Slack;
        Start = Math.Min(Start, caret);
        while (Start < caret && units[caret].X - units[Start].X > width) Start++;
        while (Start > 0 && units[length].X - units[Start - 1].X <= width) Start--;
        if (Start < caret && whole.IsInsidePair(Start)) Start++;
        End = caret;
        while (End < length && units[End + 1].X - units[Start].X <= width) End++;
        if (End > caret && whole.IsInsidePair(End)) End--;
    }
}
