using System.Numerics;
using Engine.Devices;
using Engine.Frames;
using Engine.Inputs;
using Engine.Objects;
using Engine.UI.Texts;

namespace Engine.UI.Immediate;

/// <summary>
/// The immediate GUI, for developers' tools. A component calls it from OnGui in every frame, and each call both draws a control and returns
/// its new state. Rectangles are in pixels from the top left of the screen, or of the open window or scroll view. A press on a control
/// doesn't reach the game; labels take no presses.
/// </summary>
public static class Gui
{
    /// <summary>The height of a window's title bar.</summary>
    public const float TitleHeight = 28;

    const float Padding = 6, BarWidth = 14, NotchPixels = 48, MarkSize = 20;

    static readonly Color s_face = new(0.16f, 0.22f, 0.3f), s_well = new(0.05f, 0.07f, 0.1f, 0.9f), s_accent = new(0.96f, 0.73f, 0.26f);

    /// <summary>The screen, a window or a scroll view. The next stacked label goes at Stacked, measured from Origin.</summary>
    record struct Group(Vector2 Origin, Rect Clip, Rect Area, float Stacked = 0);

    static readonly Stack<Group> s_outer = new();
    static Group s_group;
    static GuiId s_lastId;

    /// <summary>The texts of the last frame in drawing order, for tests and scenes that check themselves.</summary>
    public static IEnumerable<string> Texts => GuiPicture.Texts;

    public static void Label(Rect area, string text, GuiStyle? style = null) =>
        GuiPicture.AddText(OnScreen(area), s_group.Clip, text, style ?? GuiStyle.Default);

    /// <summary>A label that stands below the previous one of its kind.</summary>
    public static void StackedLabel(string text, GuiStyle? style = null)
    {
        var area = OnScreen(new Rect(Padding, s_group.Stacked, 0, 0));
        foreach (var line in GuiPicture.AddText(area, s_group.Clip, text, style ?? GuiStyle.Default).Lines) s_group.Stacked += line.Height;
    }

    /// <summary>Returns true in the frame in which it is clicked.</summary>
    public static bool Button(Rect area, string text)
    {
        area = OnScreen(area);
        var id = AddControl(area);
        Frame(area, GuiInput.Pressed == id ? s_well : s_face, s_accent);
        GuiPicture.AddText(area, s_group.Clip, text, GuiStyle.Default with { Anchor = TextAnchor.MiddleCenter });
        return IsClicked(id, area);
    }

    /// <summary>A check box in the area's top left corner, with its text. The whole area takes the click.</summary>
    public static bool Toggle(Rect area, bool isOn, string text)
    {
        area = OnScreen(area);
        isOn ^= IsClicked(AddControl(area), area);
        var mark = new Rect(area.X, area.Y, MarkSize, MarkSize);
        Frame(mark, s_well, s_accent);
        if (isOn) Box(mark.Inset(new Vector4(5)), s_accent);
        GuiPicture.AddText(mark with { X = mark.XMax + Padding }, s_group.Clip, text,
            GuiStyle.Default with { Anchor = TextAnchor.MiddleLeft });
        return isOn;
    }

    /// <summary>
    /// One line of text, which is edited at its end. Enter, Escape or a press elsewhere gives the keyboard back to the game.
    /// </summary>
    public static string TextField(Rect area, string text)
    {
        area = OnScreen(area);
        var id = AddControl(area);
        if (GuiInput.Pressed == id && GuiInput.Focused != id) GuiInput.Focus(id, area);
        if (GuiInput.Focused == id) text = Edit(text);
        var isFocused = GuiInput.Focused == id;
        Frame(area, s_well, isFocused ? s_accent : s_face);
        var inner = area.Inset(new Vector4(Padding, 0, Padding, 0));
        var style = GuiStyle.Default with { Anchor = TextAnchor.MiddleLeft };
        var end = GuiPicture.AddText(inner, default, text, style).Units[^1].X;          // only measures: the clip is empty
        var overhang = MathF.Max(0, end - inner.Width);
        GuiPicture.AddText(inner with { X = inner.X - overhang }, inner.Intersect(s_group.Clip), text, style);
        if (isFocused && Clock.UnscaledTime % 1 < 0.5) Box(new Rect(inner.X + end - overhang, area.Center.Y - 10, 2, 20), Color.White);
        return text;
    }

    /// <summary>
    /// Opens a window, which can be dragged wherever it has no control. Returns its new place. Its contents follow, then EndWindow.
    /// </summary>
    public static Rect BeginWindow(Rect area, string title, Color background)
    {
        if (GuiInput.Pressed == NextId)
        {
            // A piece of the title bar stays on the screen, so that the window can't be lost.
            area.X = Math.Clamp(area.X + GuiInput.Drag.X, TitleHeight - area.Width, Screen.Width - TitleHeight);
            area.Y = Math.Clamp(area.Y + GuiInput.Drag.Y, 0, Screen.Height - TitleHeight);
        }
        var place = OnScreen(area);
        AddControl(place);
        Box(place, background);
        Frame(place with { Height = TitleHeight }, s_face, s_accent);
        GuiPicture.AddText(place with { Height = TitleHeight }, s_group.Clip, title,
            new GuiStyle(s_accent, Anchor: TextAnchor.MiddleCenter));
        Open(place, place.Min + new Vector2(0, TitleHeight));
        return area;
    }

    public static void EndWindow() => s_group = s_outer.Pop();

    /// <summary>Opens a view of stacked labels that is scrolled down by so many pixels. The labels follow, then EndScrollView.</summary>
    public static void BeginScrollView(Rect area, float scrolled)
    {
        area = OnScreen(area).Intersect(s_group.Clip);
        if (s_outer.Count == 0) AddControl(area);           // for the wheel; inside a window, that takes it
        Open(area, area.Min - new Vector2(0, scrolled));
    }

    /// <summary>Returns the new scroll position, after the wheel and drags on the scroll bar.</summary>
    public static float EndScrollView()
    {
        var view = s_group;
        s_group = s_outer.Pop();
        var area = view.Area;
        var range = view.Stacked - view.Area.Height;
        var bar = area with { X = area.XMax - BarWidth, Width = range > 0 ? BarWidth : 0 };
        var id = AddControl(bar);
        if (range <= 0) return 0;
        var scrolled = area.Y - view.Origin.Y;
        if (area.Contains(GuiInput.Position)) scrolled -= GuiInput.Wheel * NotchPixels;
        if (GuiInput.Pressed == id) scrolled += GuiInput.Drag.Y * view.Stacked / area.Height;
        scrolled = Math.Clamp(scrolled, 0, range);
        var scale = area.Height / view.Stacked;
        Box(bar, s_face);
        Box(new Rect(bar.X + 3, bar.Y + scrolled * scale, BarWidth - 6, area.Height * scale), s_accent);
        return scrolled;
    }

    /// <summary>The frame step that calls all components with a GUI.</summary>
    internal static void Run()
    {
        GuiPicture.Clear();
        GuiInput.BeginFrame();
        StepLists.RunGui();
        GuiInput.EndFrame();
    }

    internal static void Call(Behaviour owner)
    {
        var screen = new Rect(0, 0, Screen.Width, Screen.Height);
        s_outer.Clear();                    // an exception may have left a window open
        s_group = new Group(default, screen, screen);
        s_lastId = new GuiId(owner.WakeNumber, 0);
        owner.OnGui();
    }

    internal static void Clear()
    {
        GuiPicture.Clear();
        GuiInput.Clear();
    }

    static string Edit(string text)
    {
        foreach (var input in GuiInput.Typed)
        {
            if (input.Kind == InputKind.Text) text += input.Text;
            else if (input.Key is Key.Enter or Key.Escape) GuiInput.DropFocus();
            else if (input.Key == Key.Backspace && text != "") text = text[..^(char.IsLowSurrogate(text[^1]) && text.Length > 1 ? 2 : 1)];
        }
        return text;
    }

    static void Open(Rect area, Vector2 origin)
    {
        s_outer.Push(s_group);
        s_group = new Group(origin, area.Intersect(s_group.Clip), area);
    }

    static GuiId NextId => s_lastId with { Number = s_lastId.Number + 1 };

    static GuiId AddControl(Rect area)
    {
        s_lastId = NextId;
        GuiInput.Add(s_lastId, area.Intersect(s_group.Clip));
        return s_lastId;
    }

    static bool IsClicked(GuiId id, Rect area) => GuiInput.Pressed == id && GuiInput.IsReleased && area.Contains(GuiInput.Position);

    static Rect OnScreen(Rect area) => area with { X = area.X + s_group.Origin.X, Y = area.Y + s_group.Origin.Y };

    static void Box(Rect area, Color color) => GuiPicture.AddBox(area, s_group.Clip, color);

    static void Frame(Rect area, Color fill, Color edge)
    {
        Box(area, edge);
        Box(area.Inset(Vector4.One), fill);
    }
}
