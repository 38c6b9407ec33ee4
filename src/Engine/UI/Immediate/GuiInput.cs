using System.Numerics;
using Engine.Devices;
using Engine.Inputs;

namespace Engine.UI.Immediate;

/// <summary>
/// Takes the events that belong to the immediate GUI before the game sees them. It goes by where the controls were in the last frame.
/// Positions are in pixels from the top left.
/// </summary>
static class GuiInput
{
    static readonly List<(GuiId Id, Rect Area)> s_controls = [];
    static long s_pointer;                  // the finger that holds the pressed control, or TouchList.Mouse

    /// <summary>The control that is being pressed, up to and including the frame of the release.</summary>
    public static GuiId Pressed { get; private set; }
    public static bool IsReleased { get; private set; }

    public static Vector2 Position { get; private set; }

    /// <summary>How far the pressing pointer moved in this frame.</summary>
    public static Vector2 Drag { get; private set; }
    public static float Wheel { get; private set; }

    /// <summary>The text field that gets the keyboard.</summary>
    public static GuiId Focused { get; private set; }

    /// <summary>This frame's keys and typed texts for the focused field.</summary>
    public static List<InputEvent> Typed { get; } = [];

    /// <summary>Returns true if the event must not reach the game.</summary>
    public static bool Takes(in InputEvent input)
    {
        if (s_controls.Count == 0 && Pressed == default) return false;
        var position = new Vector2(input.Position.X, Screen.Height - input.Position.Y);
        var isMouse = input.Kind is InputKind.Move or InputKind.ButtonDown or InputKind.ButtonUp or InputKind.MouseLost;
        var pointer = isMouse ? TouchList.Mouse : input.Id;
        var holds = Pressed != default && !IsReleased && pointer == s_pointer;
        switch (input.Kind)
        {
            case InputKind.ButtonDown when input.Id == 0:
            case InputKind.FingerDown:
                var under = ControlAt(position);
                if (under != Focused) DropFocus();
                if (under != default && Pressed == default)
                {
                    Pressed = under;
                    s_pointer = pointer;
                    Position = position;
                }
                return under != default;
            case InputKind.Move or InputKind.FingerMove:
                if (holds) Drag += position - Position;
                if (holds || Pressed == default) Position = position;
                return false;               // it began no touch, so the game only learns where the mouse is
            case InputKind.ButtonUp when input.Id == 0 && holds:
            case InputKind.FingerUp when holds:
                IsReleased = true;
                Position = position;
                return true;
            case InputKind.FingerCancelled or InputKind.MouseLost when holds:
                Pressed = default;
                return false;               // the game may hold the mouse's other buttons
            case InputKind.Wheel when ControlAt(Position) != default:
                Wheel += input.Position.Y;
                return true;
            case InputKind.KeyDown or InputKind.Text when Focused != default:
                Typed.Add(input);
                return true;
            default:
                return false;
        }
    }

    public static void BeginFrame() => s_controls.Clear();

    /// <summary>Registers a control for the next frame's events. Later ones lie on top.</summary>
    public static void Add(GuiId id, Rect area) => s_controls.Add((id, area));

    public static void EndFrame()
    {
        if (IsReleased) Pressed = default;
        IsReleased = false;
        Drag = default;
        Wheel = 0;
        Typed.Clear();
        if (Focused == default) return;
        foreach (var control in s_controls)
            if (control.Id == Focused) return;
        DropFocus();                        // the field is no longer drawn
    }

    public static void Focus(GuiId id, Rect area)
    {
        Focused = id;
        Host.Window.StartTextInput(area with { Y = Screen.Height - area.YMax });
    }

    public static void DropFocus()
    {
        if (Focused != default) Host.Window.StopTextInput();
        Focused = default;
    }

    public static void Clear()
    {
        BeginFrame();
        Pressed = default;
        Position = default;
        EndFrame();
    }

    static GuiId ControlAt(Vector2 position)
    {
        for (var i = s_controls.Count - 1; i >= 0; i--)
            if (s_controls[i].Area.Contains(position)) return s_controls[i].Id;
        return default;
    }
}
