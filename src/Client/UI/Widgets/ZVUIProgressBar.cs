using Client.Common;
using Engine.Objects;
using Engine.UI.Controls;
using Engine.UI.Layout;
using Engine.UI.Pointers;

namespace Client.UI.Widgets;

/// <summary>The progress bar and slider of canvas windows. It also tells when the player presses it, moves it and lets go.</summary>
sealed class ZVUIProgressBar : Slider
{
    /// <summary>Called with the bar whose value a press or a drag has changed.</summary>
    public static Action<Transform>? onUserChangeValue;

    [Setting] public RectTransform? slideArea, background;

    /// <summary>Called with the value when the pointer is released.</summary>
    public Action<float>? onSubmit;

    /// <summary>Called when the pointer goes down.</summary>
    public Action? onClick;

    public override void OnPointerDown(PointerEvent e)
    {
        var before = Value;
        base.OnPointerDown(e);
        onClick.CallAll();
        TellChangeFrom(before);
    }

    public override void OnDrag(PointerEvent e)
    {
        var before = Value;
        base.OnDrag(e);
        TellChangeFrom(before);
    }

    public override void OnPointerUp(PointerEvent e) => onSubmit?.Invoke(Value);

    void TellChangeFrom(float before)
    {
        if (this != null && Value != before) onUserChangeValue?.Invoke(Transform);
    }
}
