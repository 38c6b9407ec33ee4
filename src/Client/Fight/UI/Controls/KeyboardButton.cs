using System.Numerics;
using Engine.Inputs;
using Engine.Objects;
using Engine.UI;
using Engine.UI.Layout;
using Engine.UI.Pointers;

namespace ZorvGame;

/// <summary>Lets a key hold the control on its object.</summary>
sealed class KeyboardButton : KeyboardFinger
{
    [Setting] public Key Key;

    protected override long Finger => -3 - (long)Key;

    /// <summary>A key that goes down and up between two frames is no longer held, but counts as a press.</summary>
    protected override void Step()
    {
        base.Step();
        var isPressed = Input.KeyHeld(Key) || Input.KeyDown(Key);
        if (!isPressed || !UIEvents.HasFocus) Lift();
        else if (!IsDown && Canvas.Above(Transform)?.Root.Camera is { } camera)
            Hold(camera.WorldToScreen(Transform.ToWorld(new Vector3(((RectTransform)Transform).Rect.Center, 0))).AsVector2());
    }
}
