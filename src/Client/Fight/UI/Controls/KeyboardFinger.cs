using System.Numerics;
using Engine.Inputs;
using Engine.Objects;
using Engine.UI.Pointers;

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

    /// <summary>A key that still holds what covered the control lets go of it as soon as the control is free, and can press that.</summary>
    protected override void Step()
    {
        if (HasMissed()) End(InputKind.FingerCancelled);
    }

    /// <summary>Puts the finger down, or moves it there.</summary>
    protected void Hold(Vector2 position)
    {
        if (_position != position) Post(IsDown ? InputKind.FingerMove : InputKind.FingerDown, position);
    }

    protected void Lift() => End(InputKind.FingerUp);

    /// <summary>Whether something else, such as a window, took the press, and the finger is over the free control by now.</summary>
    bool HasMissed()
    {
        var pointers = UIEvents.Pointers;
        for (var i = 0; i < pointers.Count; i++)
        {
            var pointer = pointers[i];
            if (pointer.PointerId > 0 && pointer.Position == _position)
                return pointer.Pressed != SceneObject && UIEvents.PressTarget(pointer.Hit.SceneObject) == SceneObject;
        }
        return false;
    }

    void End(InputKind kind)
    {
        if (_position is { } last) Post(kind, last);
        _position = null;
    }

    void Post(InputKind kind, Vector2 position)
    {
        _position = position;
        Input.Post(InputEvent.Finger(kind, Finger, position.X, position.Y));
    }
}
