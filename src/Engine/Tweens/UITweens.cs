/*
 * Tweens positions, colours and alphas of UI objects. Most methods make the object the tween's
 * target, so Tween.KillAllOf ends them. CrossFade keeps a tween without a target in
 * RunningCrossFade, which KillAllOf spares.
 */
using System.Numerics;
using Engine.UI;
using Engine.UI.Layout;
using Engine.UI.Meshes;

namespace Engine.Tweens;

public static class UITweens
{
    public static Tween TweenAnchoredPosition(this RectTransform target, Vector2 end, float duration) =>
        Tween.Of(target, static t => t.AnchoredPosition, static (t, v) => t.AnchoredPosition = v, end, duration);

    public static Tween TweenAlpha(this CanvasGroup target, float end, float duration) =>
        Tween.Of(target, static g => g.Alpha, static (g, v) => g.Alpha = v, end, duration);

    public static Tween TweenColor(this Graphic target, Color end, float duration) =>
        Tween.Of(target, static g => g.Color, static (g, v) => g.Color = v, end, duration);

    /// <summary>Tweens the alpha of the graphic's colour.</summary>
    public static Tween TweenAlpha(this Graphic target, float end, float duration) =>
        Tween.Of(target, static g => g.Color.A, static (g, v) => g.Color = g.Color.WithAlpha(v), end, duration);

    /// <summary>
    /// Fades the alpha that is multiplied into the graphic's colour, on unscaled time. It replaces the graphic's running cross-fade.
    /// </summary>
    public static void CrossFade(this Graphic target, float end, float duration)
    {
        // Kill leaves Alpha as it is, so the new fade starts from there. An ended handle ignores
        // the call.
        target.RunningCrossFade.Kill();
        // Sets the value at once, where a tween would first show it in the next tween pass.
        if (duration <= 0)
        {
            target.Alpha = end;
            return;
        }
        // The graphic is the owner, so its destruction still ends the fade.
        target.RunningCrossFade = Tween.Free(target, static g => g.Alpha, static (g, alpha) => g.Alpha = alpha, end, duration)
            .SetEase(Ease.Linear)
            .SetUnscaled();
    }
}
