using Engine;
using Engine.Objects;

namespace Client.UI.Kit;

/// <summary>Darkens the widget on its object while the object is pressed.</summary>
sealed class KitButtonColor : Behaviour
{
    Color? _restColor;

    /// <summary>Multiplies the widget's own colour.</summary>
    [Setting] public Color Pressed { get; set; } = new(0.72f, 0.72f, 0.72f);

    public void OnPress(bool isPressed)
    {
        if (!this.IsAlive() || Get<IKitWidget>() is not { } widget) return;
        var rest = _restColor ?? widget.Color;
        widget.Color = isPressed ? rest * Pressed : rest;
        _restColor = isPressed ? rest : null;
    }
}
