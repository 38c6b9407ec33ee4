using System.Numerics;
using Engine.Inputs;
using Engine.Objects;

namespace ZorvGame;

/// <summary>
/// The base of components that let keys act as one more finger on a control, since a mouse can't steer, shoot and cast at once. They post
/// the finger's events, so whatever blocks fingers blocks the keys too.
/// </summary>
abstract class KeyboardFinger : Behaviour
{
    /// <summary>Where the finger is on the screen; null while it is lifted.</summary>
    Vector2? _position;

    /// <summary>Each control has a finger of its own. No system gives a real finger an id below -1, which is the mouse.</summary>
    protected abstract long Finger { get; }

    protected bool IsDown => _position != null;

    protected override void OnDisable() => Lift();

    /// <summary>Puts the finger down, or moves it there.</summary>
    protected void Hold(Vector2 position)
    {
        if (_position != position) Post(IsDown ? InputKind.FingerMove : InputKind.FingerDown, position);
    }

    protected void Lift()
    {
        if (_position is { } last) Post(InputKind.FingerUp, last);
        _position = null;
    }

    void Post(InputKind kind, Vector2 position)
    {
        _position = position;
        Input.Post(InputEvent.Finger(kind, Finger, position.X, position.Y));
    }
}
