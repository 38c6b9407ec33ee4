/*
 * Keeps the graphic's first colour, and at a click jumps to yellow and fades back to it.
 */
using Engine;
using Engine.Objects;
using Engine.Tweens;
using Engine.UI.Meshes;
using Engine.UI.Pointers;

namespace Samples;

/// <summary>Lights up when it is clicked.</summary>
sealed class Flashing : Behaviour, IPointerClickHandler
{
    Color _color;

    protected override void Awake() => _color = Require<Graphic>().Color;

    public void OnPointerClick(PointerEvent e)
    {
        var graphic = Require<Graphic>();
        // A fade still running from an earlier click would otherwise work against the new one.
        Tween.KillAllOf(graphic);
        graphic.Color = new Color(1, 0.8f, 0.3f);
        graphic.TweenColor(_color, 0.5f);
    }
}
