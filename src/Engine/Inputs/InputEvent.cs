using System.Numerics;

namespace Engine.Inputs;

public enum InputKind : byte
{
    /// <summary>Mouse events use Position. Button events also use Id: 0 left, 1 right, 2 middle.</summary>
    Move, ButtonDown, ButtonUp,
    /// <summary>Another window has taken the mouse. The buttons that are held count as let go, but click nothing.</summary>
    MouseLost,
    /// <summary>Position holds the notches, up and right positive.</summary>
    Wheel,
    /// <summary>Finger events use Position, and Id for the finger's number.</summary>
    FingerDown, FingerMove, FingerUp, FingerCancelled,
    /// <summary>Key events use Key. KeyDown repeats while the key is held.</summary>
    KeyDown, KeyUp,
    /// <summary>Text that was typed, pasted by the system or finished by the input method.</summary>
    Text,
    /// <summary>Text that the input method is still composing, with the selected part of it; empty when it ends.</summary>
    Composition,
}

/// <summary>
/// One input event as plain data, so that tests can construct it. Positions are in screen pixels from the lower left corner.
/// </summary>
public readonly record struct InputEvent(InputKind Kind)
{
    public Vector2 Position { get; init; }
    public long Id { get; init; }
    public Key Key { get; init; }

    /// <summary>What the key at this place of the keyboard is called in the USA. The same as Key, unless somebody sets it.</summary>
    public Key Place { get => field == Key.None ? Key : field; init; }

    /// <summary>
    /// Whether Shift was held when this key went down. Input sets it, because Shift may be up again when the event is read.
    /// </summary>
    public bool WithShift { get; init; }

    /// <summary>The same for Control or Command.</summary>
    public bool WithCommand { get; init; }

    public string Text { get; init; } = "";
    public int SelectionStart { get; init; }
    public int SelectionLength { get; init; }

    public static InputEvent Mouse(InputKind kind, float x, float y, int button = 0) =>
        new(kind) { Position = new Vector2(x, y), Id = button };
    public static InputEvent Finger(InputKind kind, long finger, float x, float y) =>
        new(kind) { Position = new Vector2(x, y), Id = finger };
    public static InputEvent Keys(InputKind kind, Key key) => new(kind) { Key = key };
    public static InputEvent Typed(string text) => new(InputKind.Text) { Text = text };
    public static InputEvent Composed(string text, int start, int length) =>
        new(InputKind.Composition) { Text = text, SelectionStart = start, SelectionLength = length };
}
