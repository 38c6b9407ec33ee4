namespace Engine.Inputs;

/// <summary>The keys that the client uses. Letters and digits follow the keyboard layout, not the physical position.</summary>
public enum Key : byte
{
    None,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    Space, Enter, Escape, Tab, Backspace, Delete, Insert, Home, End, PageUp, PageDown, Left, Right, Up, Down,
    Shift, Control, Alt,
    /// <summary>The command key on a Mac, the Windows key elsewhere.</summary>
    Command,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,

    /// <summary>Names for the mouse buttons. The key queries don't report them: use Input.ButtonDown and its kin.</summary>
    Mouse0, Mouse1, Mouse2,
}
