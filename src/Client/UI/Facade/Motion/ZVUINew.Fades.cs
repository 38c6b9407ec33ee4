using Client.Common;
using Client.UI.Framework.Older;
using Client.UI.Framework.Views;
using Client.UI.Kit;
using Client.UI.Kit.Tweeners;
using Client.UI.Widgets;
using Engine;
using Engine.Objects;
using Engine.Tweens;
using Engine.UI;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Engine.UI.Texts;

namespace Client.UI.Facade;

// The alpha of whole trees, through a canvas group that is added where it is missing, and the colours of graphics.
// A "bound" tween has its component as target, so a kill of that component's tweens stops it. A "free" one ends only with its owner.
static partial class ZVUINew
{
    public static TweenHandle? TweenPanelAlpha(float end_value, float duration, Transform? trans, string? path = null) =>
        GroupOf(trans, path)?.TweenAlpha(end_value, duration);

    /// <summary>Unlike the form without an ease, this tween is free.</summary>
    public static TweenHandle? TweenPanelAlpha(float end_value, float duration, Transform? trans, string? path, int ease) =>
        GroupOf(trans, path) is { } group
            ? Tween.Free(group, static g => g.Alpha, static (g, v) => g.Alpha = v, end_value, duration).SetEase((Ease)ease)
            : null;

    public static TweenHandle? TweenWidgetAlpha(float end_value, float duration, Transform? trans, string? path = null, int ease = 0) =>
        TweenPanelAlpha(end_value, duration, trans, path)?.SetEase(ease);

    public static void TweenAllWidgetAlpha(Transform? trans, float duration, float to_alpha) => TweenPanelAlpha(to_alpha, duration, trans);

    public static void SetPanelAlpha(float alpha, Transform? trans, string? path = null) => GroupOf(trans, path)?.Alpha = alpha;

    public static void SetAllWidgetsAlpha(Transform? trans, float alpha) => SetPanelAlpha(alpha, trans);

    /// <summary>includeInactive has no effect.</summary>
    public static TweenHandle? TweenTransAlpha(Transform? trans, float start_Value, float end_Value, float duration, int ease,
        bool includeInactive)
    {
        SetPanelAlpha(start_Value, trans);
        return TweenWidgetAlpha(end_Value, duration, trans, null, ease);
    }

    /// <summary>
    /// A linear fade. There can't be another form that ends with an ease in place of the duration, because in Lua both are just numbers.
    /// </summary>
    public static TweenHandle? TweenTransAlpha(Transform? trans, float start_Value, float end_Value, float duration) =>
        TweenTransAlpha(trans, start_Value, end_Value, duration, (int)Ease.Linear, false);

    /// <summary>Fades from start_Value to the alpha that the group has now.</summary>
    public static void TweenTransAlpha(Transform? trans, float start_Value, float duration) =>
        TweenTransAlpha(trans, start_Value, Find<CanvasGroup>(trans)?.Alpha ?? 1, duration);

    public static TweenHandle? TweenViewFadeIn(ViewBase? view, float start_alpha, float end_alpha, float duration, int ease) =>
        view == null ? null : TweenTransAlpha(view.Transform, start_alpha, end_alpha, duration, ease, false);

    /// <summary>Plays what an alpha tweener of the older kit describes, as a fade of the target's group.</summary>
    public static TweenHandle? ConvertPlayTweenAlpha(KitTweenAlpha? ta, Transform? trans, string? path = null)
    {
        if (GetTransOrLog(trans, path) is not { } target || ta == null || GroupOf(target) is not { } group) return null;
        group.Alpha = ta.From;
        Tween.KillAllOf(group);
        return group.TweenAlpha(ta.To, ta.Duration).SetEase(ta.Curve);
    }

    /// <summary>Sets the alpha. At 0 the tree stops taking pointers, and at 1 it takes them again.</summary>
    public static void SetUIAlphaWithEvent(float alpha, Transform? trans, string? path = null)
    {
        SetPanelAlpha(alpha, trans, path);
        TakePointersAt(alpha, GetTarget(trans, path));
    }

    /// <summary>Like SetUIAlphaWithEvent. Pointers are switched when the fade begins.</summary>
    public static void TweenUIAlphaWithEvent(float alpha, float duration, Transform? trans, string? path = null)
    {
        TweenPanelAlpha(alpha, duration, trans, path);
        TakePointersAt(alpha, GetTarget(trans, path));
    }

    public static void SetWidgetsAlpha(float alpha, Transform? trans, string? path = null)
    {
        foreach (var graphic in Each<Graphic>(trans, path, Reach.Active)) graphic.Color = graphic.Color.WithAlpha(alpha);
    }

    /// <summary>Also resets the tint to white.</summary>
    public static void SetAllRawImageAlpha(Transform? trans, float alpha)
    {
        foreach (var image in Each<RawImage>(trans, Reach.All)) image.Color = Color.White.WithAlpha(alpha);
    }

    public static List<TweenHandle> TweenAllRawImageAlpha(Transform? trans, float value, float duration)
    {
        var tweens = new List<TweenHandle>();
        if (duration == 0) SetAllRawImageAlpha(trans, value);
        else foreach (var image in Each<RawImage>(trans, Reach.All))
            tweens.Add(FreeColorTween(image, image.Color, Color.White.WithAlpha(value), duration));
        return tweens;
    }

    public static TweenHandle? TweenColorGeneric(Transform? trans, Color from_color, Color to_color, float duration, int ease) =>
        Find<Image>(trans) is { } image ? FreeColorTween(image, from_color, to_color, duration).SetEase(ease) : null;

    /// <summary>One tween for each graphic; null if there is none.</summary>
    public static List<TweenHandle>? TweenColorRecursion(Transform? trans, Color from_color, Color to_color, float duration, int ease)
    {
        List<TweenHandle>? tweens = null;
        foreach (var graphic in Each<Graphic>(trans, Reach.Active))
            (tweens ??= []).Add(FreeColorTween(graphic, from_color, to_color, duration).SetEase(ease));
        return tweens;
    }

    public static TweenHandle? DOTextureColor(Transform? trans, string? to_color, float duration) =>
        Find<Image>(trans) is { } image ? FreeColorTween(image, image.Color, UiUtil.IntToColor(to_color), duration) : null;

    public static TweenHandle? TweenLabelColor(string? from_color, string? to_color, float duration, Transform? trans, string? path = null)
    {
        if (Find<Text>(trans, path) is not { } text) return null;
        text.Color = UiUtil.IntToColor(from_color);
        return text.TweenColor(UiUtil.IntToColor(to_color), duration);
    }

    public static TweenHandle? TweenLabelEffectColor(Color from_color, Color to_color, float duration, Transform? trans,
        string? path = null)
    {
        if (Find<KitLabel>(trans, path) is not { } label) return null;
        label.EffectColor = from_color;
        return Tween.Free(label, static l => l.EffectColor, static (l, v) => l.EffectColor = v, to_color, duration);
    }

    /// <summary>Flashes every graphic: up to full alpha and back.</summary>
    public static void TweenBeginChatNewMessage(Transform? trans, float duration)
    {
        foreach (var graphic in Each<Graphic>(trans, Reach.Active)) graphic.TweenAlpha(1, duration).SetLoops(2, thereAndBack: true);
    }

    public static void TweenEndChatNewMessage(Transform? trans)
    {
        foreach (var graphic in Each<Graphic>(trans, Reach.Active)) Tween.KillAllOf(graphic);
    }

    /// <summary>Fades the alpha that is multiplied into the colour, and ignores the time scale.</summary>
    public static void CrossFadeRawImageAlpha(float alpha, float duration, Transform? trans, string? path = null) =>
        Find<RawImage>(trans, path)?.CrossFade(alpha, duration);

    public static void CrossFadeUGUISliderAlpha(float alpha, float duration, Transform? trans, string? path = null)
    {
        foreach (var graphic in Each<Graphic>(trans, path, Reach.Active)) graphic.CrossFade(alpha, duration);
    }

    public static void ResetAllUIButtonColor(Transform? trans) => Find<ZVUIButtonScale>(trans)?.RestoreColor();

    /// <summary>Finds or adds the target's group. Only a rectangle can have one.</summary>
    static CanvasGroup? GroupOf(Transform? trans, string? path = null) => FindOrAdd<CanvasGroup>(GetRectTrans(trans, path));

    static TweenHandle FreeColorTween(Graphic graphic, Color start, Color end, float duration)
    {
        graphic.Color = start;
        return Tween.Free(graphic, static g => g.Color, static (g, v) => g.Color = v, end, duration);
    }

    static void TakePointersAt(float alpha, Transform? target)
    {
        if (target is RectTransform && alpha is <= 0 or >= 1) SetCanvasGroupBlocksRaycasts(alpha >= 1, target);
    }
}
