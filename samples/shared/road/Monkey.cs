using System.Collections;
using System.Numerics;
using Engine.Inputs;
using Engine.Objects;
using Engine.Scenes;
using Engine.UI.Pointers;

namespace Samples;

/// <summary>
/// Presses, drags, turns the wheel and types at random. The same seed makes the same choices, but loads and answers keep their own timing.
/// </summary>
sealed class Monkey(int seed)
{
    const int LastFinger = 2;

    static readonly Key[] s_keys = [Key.W, Key.A, Key.S, Key.D, Key.Left, Key.Right, Key.Up, Key.Down, Key.Space, Key.Enter, Key.Escape,
        Key.Tab, Key.Backspace];
    static readonly string[] s_words = ["a", "@", " ", "<b>", "ß😀", "\"%s\\"];

    readonly Random _dice = new(seed);
    readonly List<IPointerClickHandler> _controls = [];

    /// <summary>Ends with all keys, buttons and fingers up.</summary>
    public IEnumerator Play(int actions)
    {
        for (var i = 0; i < actions; i++)
        {
            yield return _dice.Next(100) switch
            {
                < 30 => Hand.Drag(AnyPoint(), Vector2.Zero),
                < 45 => Hand.Drag(AnyControl(), Vector2.Zero),
                < 55 => Hand.Drag(AnyPoint(), (AnyPoint() - Sight.ScreenSize / 2) * _dice.NextSingle()),
                < 58 => PressTogether(),
                < 75 => Post(At(InputKind.Move, AnyPoint()), InputEvent.Mouse(InputKind.Wheel, 0, _dice.Next(-6, 7))),
                < 97 => Post(Toggle(s_keys[_dice.Next(s_keys.Length)])),
                _ => Post(InputEvent.Typed(s_words[_dice.Next(s_words.Length)])),
            };
        }
        yield return null;
        foreach (var key in s_keys) Steps.Hold(key, false);
        yield return null;
    }

    static InputEvent At(InputKind kind, Vector2 point) => InputEvent.Mouse(kind, point.X, point.Y);

    static InputEvent Toggle(Key key) => InputEvent.Keys(Input.KeyHeld(key) ? InputKind.KeyUp : InputKind.KeyDown, key);

    /// <summary>Some events share their frame with the next action.</summary>
    IEnumerator Post(params InputEvent[] events)
    {
        foreach (var input in events) Input.Post(input);
        if (_dice.Next(2) == 0) yield return null;
    }

    /// <summary>Two fingers click two controls in one frame, or pinch.</summary>
    IEnumerator PressTogether()
    {
        var isPinch = _dice.Next(2) == 0;
        Vector2[] points = isPinch ? [AnyPoint(), AnyPoint()] : [AnyControl(), AnyControl()];
        foreach (var kind in (InputKind[])[InputKind.FingerDown, InputKind.FingerMove, InputKind.FingerUp])
        {
            if (isPinch && kind == InputKind.FingerMove) points[0] = AnyPoint();
            for (var finger = 1; finger <= LastFinger; finger++)
                Input.Post(InputEvent.Finger(kind, finger, points[finger - 1].X, points[finger - 1].Y));
            yield return null;
        }
    }

    Vector2 AnyPoint() => new Vector2(_dice.NextSingle(), _dice.NextSingle()) * Sight.ScreenSize;

    /// <summary>Random points alone would seldom hit a button.</summary>
    Vector2 AnyControl()
    {
        _controls.Clear();
        Scene.GetAll(_controls);
        var choice = _dice.NextDouble();
        return _controls.Count > 0
            && ((Component)_controls[(int)(choice * _controls.Count)]).Transform is Engine.UI.Layout.RectTransform control
            ? Sight.PointOf(control)
            : AnyPoint();
    }
}
