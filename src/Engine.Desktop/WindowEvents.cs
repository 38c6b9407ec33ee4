/*
 * Turns one SDL event at a time into an InputEvent, or into null if the engine has no use for it.
 * Translate chooses by the event's type and leaves buttons, fingers and keys to helpers, which
 * convert positions through the window. A key is described twice: by what the keyboard layout
 * makes of it, looked up in s_keys, and by its physical place among the letters. The table is
 * filled once and only read afterwards, so events don't depend on each other.
 */
using System.Numerics;
using Engine.Inputs;
using SDL;

namespace Engine.Desktop;

/// <summary>Translates SDL events into the engine's input events.</summary>
static class WindowEvents
{
    /// <summary>
    /// Used for the keycodes and for the scancodes, both of which number A to Z without gaps.
    /// </summary>
    const int Letters = 26;

    static readonly Dictionary<SDL_Keycode, Key> s_keys = KeyTable();

    /// <summary>Returns null for events that the engine doesn't use.</summary>
    public static InputEvent? Translate(in SDL_Event e, DesktopWindow window) => e.Type switch
    {
        SDL_EventType.SDL_EVENT_MOUSE_MOTION => new InputEvent(InputKind.Move) { Position = window.MouseToScreen(e.motion.x, e.motion.y) },
        SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN => Button(InputKind.ButtonDown, e.button, window),
        SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP => Button(InputKind.ButtonUp, e.button, window),
        // A button that is let go over the other window isn't told. SDL itself lets go of the keys.
        SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST => new InputEvent(InputKind.MouseLost),
        SDL_EventType.SDL_EVENT_MOUSE_WHEEL => new InputEvent(InputKind.Wheel) { Position = new Vector2(e.wheel.x, e.wheel.y) },
        SDL_EventType.SDL_EVENT_FINGER_DOWN => Finger(InputKind.FingerDown, e.tfinger, window),
        SDL_EventType.SDL_EVENT_FINGER_MOTION => Finger(InputKind.FingerMove, e.tfinger, window),
        SDL_EventType.SDL_EVENT_FINGER_UP => Finger(InputKind.FingerUp, e.tfinger, window),
        SDL_EventType.SDL_EVENT_FINGER_CANCELED => Finger(InputKind.FingerCancelled, e.tfinger, window),
        SDL_EventType.SDL_EVENT_KEY_DOWN => Pressed(InputKind.KeyDown, e.key),
        SDL_EventType.SDL_EVENT_KEY_UP => Pressed(InputKind.KeyUp, e.key),
        SDL_EventType.SDL_EVENT_TEXT_INPUT => InputEvent.Typed(e.text.GetText() ?? ""),
        SDL_EventType.SDL_EVENT_TEXT_EDITING => InputEvent.Composed(e.edit.GetText() ?? "", e.edit.start, e.edit.length),
        _ => null,
    };

    static InputEvent? Button(InputKind kind, in SDL_MouseButtonEvent e, DesktopWindow window)
    {
        // The engine's numbers differ from SDL's order, which has the middle button second. Other
        // buttons, such as those on a mouse's side, become -1 and are dropped below.
        var button = e.Button switch
        {
            SDLButton.SDL_BUTTON_LEFT => 0,
            SDLButton.SDL_BUTTON_RIGHT => 1,
            SDLButton.SDL_BUTTON_MIDDLE => 2,
            _ => -1,
        };
        // The Mac also tells of presses on the title bar, the menu bar and the Dock. SDL places them at the window's nearest edge.
        var isElsewhere = OperatingSystem.IsMacOS() && kind == InputKind.ButtonDown && e.windowID == 0;
        // Only presses are dropped for being elsewhere. A release still passes, so a button
        // pressed in the window doesn't seem held for ever.
        return button < 0 || isElsewhere ? null : new InputEvent(kind) { Position = window.MouseToScreen(e.x, e.y), Id = button };
    }

    /// <summary>SDL gives touch positions as fractions of the window, from 0 to 1.</summary>
    static InputEvent Finger(InputKind kind, in SDL_TouchFingerEvent e, DesktopWindow window)
    {
        // The division turns pixels into the window's units: 1600 pixels at a density of 2 are 800
        // units, so a fraction of 0.25 lies at 200.
        var size = new Vector2(window.Width, window.Height) / window.PixelDensity;
        return new InputEvent(kind) { Position = window.ToScreen(e.x * size.X, e.y * size.Y), Id = (long)e.fingerID };
    }

    /// <summary>
    /// Key follows the layout and Place the position. On a French keyboard, the key where a US one
    /// has Q gives Key.A with the place Key.Q.
    /// </summary>
    static InputEvent? Pressed(InputKind kind, in SDL_KeyboardEvent e)
    {
        // The distance from A, so Q gives 16. Anything outside 0 to 25 isn't a letter's place.
        var letter = e.scancode - SDL_Scancode.SDL_SCANCODE_A;
        var place = letter is >= 0 and < Letters ? Key.A + (byte)letter : Key.None;
        var isKnown = s_keys.TryGetValue(e.key, out var key);
        // One of the two is enough. A letter key on a Cyrillic layout may have no entry in the
        // table, but its place still tells which key it is. Key then has the enum's default value.
        return isKnown || place != Key.None ? new InputEvent(kind) { Key = key, Place = place } : null;
    }

    /// <summary>
    /// Several SDL keys may share one Key: left and right Shift, for instance, can't be told apart
    /// afterwards.
    /// </summary>
    static Dictionary<SDL_Keycode, Key> KeyTable()
    {
        var keys = new Dictionary<SDL_Keycode, Key>
        {
            [SDL_Keycode.SDLK_SPACE] = Key.Space, [SDL_Keycode.SDLK_RETURN] = Key.Enter, [SDL_Keycode.SDLK_KP_ENTER] = Key.Enter,
            [SDL_Keycode.SDLK_ESCAPE] = Key.Escape, [SDL_Keycode.SDLK_TAB] = Key.Tab, [SDL_Keycode.SDLK_BACKSPACE] = Key.Backspace,
            [SDL_Keycode.SDLK_DELETE] = Key.Delete, [SDL_Keycode.SDLK_INSERT] = Key.Insert, [SDL_Keycode.SDLK_HOME] = Key.Home,
            [SDL_Keycode.SDLK_END] = Key.End, [SDL_Keycode.SDLK_PAGEUP] = Key.PageUp, [SDL_Keycode.SDLK_PAGEDOWN] = Key.PageDown,
            [SDL_Keycode.SDLK_LEFT] = Key.Left, [SDL_Keycode.SDLK_RIGHT] = Key.Right, [SDL_Keycode.SDLK_UP] = Key.Up,
            [SDL_Keycode.SDLK_DOWN] = Key.Down,
            [SDL_Keycode.SDLK_LSHIFT] = Key.Shift, [SDL_Keycode.SDLK_RSHIFT] = Key.Shift,
            [SDL_Keycode.SDLK_LCTRL] = Key.Control, [SDL_Keycode.SDLK_RCTRL] = Key.Control,
            [SDL_Keycode.SDLK_LALT] = Key.Alt, [SDL_Keycode.SDLK_RALT] = Key.Alt,
            [SDL_Keycode.SDLK_LGUI] = Key.Command, [SDL_Keycode.SDLK_RGUI] = Key.Command,
        };
        AddRow(SDL_Keycode.SDLK_A, Key.A, Letters);
        AddRow(SDL_Keycode.SDLK_0, Key.Digit0, 10);
        AddRow(SDL_Keycode.SDLK_F1, Key.F1, 12);
        return keys;

        void AddRow(SDL_Keycode first, Key key, int count)
        {
            // Relies on both enums listing the row in the same order without gaps: in the row from
            // F1, i = 4 maps SDLK_F5 to Key.F5. A member put between them in Key would shift the
            // rest.
            for (var i = 0; i < count; i++) keys[(SDL_Keycode)((int)first + i)] = (Key)((int)key + i);
        }
    }
}
