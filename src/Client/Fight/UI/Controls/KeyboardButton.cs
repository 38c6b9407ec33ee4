using System.Numerics;
using Engine.Inputs;
using Engine.Objects;
using Engine.UI;
using Engine.UI.Layout;
using Engine.UI.Pointers;

namespace ZorvGame;

/// <summary>
/// Lets a key act as one more finger on the control on its object, since a mouse can't steer, shoot and cast at once. It posts the finger's
/// events, so whatever blocks fingers blocks the key too, and a lesson that covers the control hears of it.
/// </summary>
sealed class KeyboardButton : Behaviour
{
    [Setting] public Key Key;

    /// <summary>Where the finger is on the screen; null while it is lifted.</summary>
    Vector2? _position;

    /// <summary>The key has gone down, and hasn't clicked yet what it presses.</summary>
    bool _owesClick;

    /// <summary>Each control has a finger of its own. No system gives a real finger an id below -1, which is the mouse.</summary>
    long Finger => -3 - (long)Key;

    protected override void OnDisable() => Lift();

    /// <summary>A key that goes down and up between two frames is no longer held, but counts as a press.</summary>
    protected override void Step()
    {
        if (Pressing() is { } pointer) Press(pointer);
        var isPressed = Input.KeyHeld(Key) || Input.KeyDown(Key);
        if (!isPressed || !UIEvents.HasFocus) Lift();
        else if (_position == null && Canvas.Above(Transform)?.Root.Camera is { } camera)
        {
            _owesClick = Input.KeyDown(Key);
            Post(InputKind.FingerDown,
                camera.WorldToScreen(Transform.ToWorld(new Vector3(((RectTransform)Transform).Rect.Center, 0))).AsVector2());
        }
    }

    /// <summary>The finger as the UI knows it, from the frame after the press.</summary>
    PointerEvent? Pressing()
    {
        var pointers = UIEvents.Pointers;
        for (var i = 0; i < pointers.Count; i++)
            if (pointers[i].PointerId > 0 && pointers[i].Position == _position) return pointers[i];
        return null;
    }

    void Press(PointerEvent pointer)
    {
        var under = pointer.Hit.SceneObject;

        // A key that still holds what covered the control lets go of it as soon as the control is free, and can press that.
        if (pointer.Pressed != SceneObject && UIEvents.PressTarget(under) == SceneObject) Lift();

        // A finger clicks when it is lifted, since it may slide off before. A key can't, so it needn't wait.
        else if (_owesClick)
        {
            _owesClick = false;
            UIEvents.Execute<IPointerClickHandler>(
                UIEvents.FindHandler<IPointerClickHandler>(under), pointer, static (h, e) => h.OnPointerClick(e));
        }
    }

    /// <summary>The click has been, so the finger ends without one.</summary>
    void Lift()
    {
        if (_position is { } last) Post(InputKind.FingerCancelled, last);
        _position = null;
    }

    void Post(InputKind kind, Vector2 position)
    {
        _position = position;
        Input.Post(InputEvent.Finger(kind, Finger, position.X, position.Y));
    }
}
