/*
 * Fades the colour or alpha of sprites, particle emitters and renderer materials, for one
 * component or a whole subtree. The group fades gather their components once, at the call, and
 * TweenTogether then drives them all with a single tween from a shared start value.
 * BeginTweenSpriteRendererAlpha is the exception: it starts one tween per sprite. Sprite groups
 * cover active objects only, while the particle and material fades take inactive ones too.
 */
using Client.Common;
using Client.UI.Framework;
using Engine;
using Engine.Drawing;
using Engine.Objects;
using Engine.Particles;
using Engine.Tweens;

namespace Client.UI.Facade;

// Fades of sprites, particles and other renderers.
static partial class ZVUINew
{
    static readonly ValueId s_mainColor = "_Color";

    public static TweenHandle? DOColor(SpriteRenderer? sp, Color color, float duration) =>
        sp.OrNull()?.TweenColor(color, duration);

    /// <summary>With restart, the sprite begins transparent, and with the colour channels at 255, not 1.</summary>
    public static TweenHandle? DOFade(SpriteRenderer? sp, float alpha, float duration, bool restart = false)
    {
        if (sp == null) return null;
        if (restart) sp.Color = new Color(255, 255, 255, 0);
        return sp.TweenAlpha(alpha, duration);
    }

    public static void SetSpriteRendererAlpha(Transform? trans, float Value)
    {
        foreach (var sprite in Each<SpriteRenderer>(trans, Reach.Active)) SetAlpha(sprite, Value);
    }

    /// <summary>
    /// Drops the handle, so a caller that has to stop or chain the fade needs
    /// TweenSpriteRendererAlphaWithEase.
    /// </summary>
    public static void TweenSpriteRendererAlpha(Transform? trans, float start_Value, float end_Value, float duration) =>
        TweenSpriteRendererAlphaWithEase(trans, start_Value, end_Value, duration, (int)Ease.Default);

    public static TweenHandle? TweenSpriteRendererAlphaWithEase(Transform? trans, float start_Value, float end_Value,
        float duration, int ease)
    {
        // Written at once, not left to the tween's first step: with a delay set by
        // TweenSpriteRendererAlphaWithDelay, the sprites already show start_Value while they wait.
        SetSpriteRendererAlpha(trans, start_Value);
        return TweenTogether<SpriteRenderer, float>(trans, Reach.Active, start_Value, end_Value, duration, SetAlpha)?.SetEase(ease);
    }

    public static void TweenSpriteRendererAlphaWithDelay(Transform? trans, float start_Value, float end_Value,
        float duration, float delay) =>
        TweenSpriteRendererAlphaWithEase(trans, start_Value, end_Value, duration, (int)Ease.Default)?.SetDelay(delay);

    /// <summary>Fades each sprite from its own alpha.</summary>
    public static List<TweenHandle> BeginTweenSpriteRendererAlpha(Transform? trans, float end_Value, float duration)
    {
        var tweens = new List<TweenHandle>();
        // TweenTogether has one start value for all, so sprites with different alphas need a tween
        // each. To stop the fade, the caller must kill every handle in the list.
        foreach (var sprite in Each<SpriteRenderer>(trans, Reach.Active))
            tweens.Add(Tween.Free(sprite, static s => s.Color.A, SetAlpha, end_Value, duration));
        return tweens;
    }

    /// <summary>Fades the start colour, so particles that are already alive keep theirs.</summary>
    public static TweenHandle? TweenAllParticlesAlpha(float start_alpha, float end_alpha, float duration, int ease, Transform? trans,
        string? path = null)
    {
        var tween = TweenTogether<ParticleEmitter, float>(GetTarget(trans, path), Reach.All, start_alpha, end_alpha, duration,
            static (emitter, alpha) => emitter.StartColor = emitter.StartColor.WithAlpha(alpha));
        return tween?.SetEase(ease);
    }

    /// <summary>Fades "_Color" of each renderer's own material.</summary>
    public static TweenHandle? TweenAllRendererAlpha(float start_alpha, float end_alpha, float duration, int ease, Transform? trans,
        string? path = null)
    {
        var tween = TweenTogether<Renderer, float>(GetTarget(trans, path), Reach.All, start_alpha, end_alpha, duration,
            static (renderer, alpha) => SetAlpha(renderer.Material, alpha));
        return tween?.SetEase(ease);
    }

    static void SetAlpha(SpriteRenderer sprite, float alpha) => sprite.Color = sprite.Color.WithAlpha(alpha);

    static void SetAlpha(Material material, float alpha)
    {
        // A material without "_Color" is skipped. Red, green and blue are kept; only the alpha
        // changes.
        if (material.Has(s_mainColor)) material.Values.SetColor(s_mainColor, material.Get(s_mainColor).Color.WithAlpha(alpha));
    }

    /// <summary>One free tween for all components of a kind at or below root. Its pooled list goes back however the tween ends.</summary>
    static TweenHandle? TweenTogether<T, TValue>(Transform? root, Reach reach, TValue start, TValue end, float duration,
        Action<T, TValue> set) where T : Component
    {
        if (root == null) return null;
        // A snapshot: components added below root later do not join the fade.
        var members = root.GetComponentsInChildrenWithPool<T>(includeInactive: reach == Reach.All);
        return Tween.Feed(start, end, duration, value =>
        {
            // A member can be destroyed while the fade runs, hence the check at each step. All get
            // the same value: in a linear fade from 1 to 0, each stands at 0.5 halfway, whatever
            // its alpha was before.
            foreach (var member in members)
                if (member != null) set(member, value);
        }).SetOwner(root.SceneObject).OnKill(members.Recycle);
    }
}
