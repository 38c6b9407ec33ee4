using System.Numerics;
using Engine.Inputs;
using Engine.Objects;
using Engine.UI;
using Engine.UI.Controls;
using Engine.UI.Layout;
using Engine.UI.Pointers;

namespace ZorvGame;

/// <summary>
/// Lets a key act as one more finger on the control on its object, since a mouse can't steer, shoot and cast at once. It clicks a button as
/// soon as it goes down, and holds any control. What covers the control, such as a lesson, gets a tap.
/// </summary>
sealed class KeyboardButton : Behaviour
{
    [Setting] public Key Key;

    /// <summary>Where the finger is on the screen; null while it is lifted.</summary>
    Vector2? _position;

    /// <summary>Each control has a finger of its own. No system gives a real finger an id below -1, which is the mouse.</summary>
    long Finger => -3 - (long)Key;

    protected override void OnDisable() => Lift(InputKind.FingerCancelled);

    protected override void Step()
    {
        // A key that goes down and up between two frames is no longer held, but counts as a press.
        var isNew = Input.KeyDown(Key);
        var isDown = isNew || Input.KeyHeld(Key);
        if (!isDown || !UIEvents.HasFocus)
        {
            Lift(InputKind.FingerCancelled);
            return;
        }
        // The press may still wait in Input, as it does behind a quick swipe of the mouse.
        if (_position is not null && Input.IsAnyWaiting) return;
        if (UIEvents.IsPressed(SceneObject) || Canvas.Above(Transform)?.Root.Camera is not { } camera) return;
        var center = camera.WorldToScreen(Transform.ToWorld(new Vector3(((RectTransform)Transform).Rect.Center, 0))).AsVector2();
        var isCovered = UIEvents.PressTarget(UIRays.Nearest(center).SceneObject) != SceneObject;
        if (!isCovered) Hold(center, isNew);
        else if (isNew) Tap(center);
    }

    void Hold(Vector2 position, bool isNew)
    {
        Press(position);
        if (isNew && Get<Button>() is { Interactable: true } button) button.Click();
    }

    void Tap(Vector2 position)
    {
        Press(position);
        Lift(InputKind.FingerUp);
    }

    void Press(Vector2 position)
    {
        Lift(InputKind.FingerCancelled);            // from what covered the control just before the finger arrived
        Post(InputKind.FingerDown, position);
    }

    void Lift(InputKind kind)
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
