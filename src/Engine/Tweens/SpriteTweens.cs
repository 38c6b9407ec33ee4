/*
 * Tweens a sprite renderer's colour through Tween.Of.
 */
using Engine.Drawing;

namespace Engine.Tweens;

public static class SpriteTweens
{
    public static Tween TweenColor(this SpriteRenderer target, Color end, float duration) =>
        Tween.Of(target, static s => s.Color, static (s, v) => s.Color = v, end, duration);

    /// <summary>
    /// Each step rereads the colour, so other changes to red, green and blue survive.
    /// </summary>
    public static Tween TweenAlpha(this SpriteRenderer target, float end, float duration) =>
        Tween.Of(target, static s => s.Color.A, static (s, v) => s.Color = s.Color.WithAlpha(v), end, duration);
}
