using System.Globalization;
using System.Numerics;
using System.Runtime.CompilerServices;
using Client.Common;
using Client.Presentation;
using Client.Services;
using Client.UI.Framework.Motions;
using Client.UI.Kit.Tweeners;
using Client.UI.Widgets;
using Client.UI.Widgets.Texts;
using Engine.Drawing;
using Engine.Objects;
using Engine.Tweens;
using Engine.UI.Meshes;
using Engine.UI.Texts;

namespace Client.UI.Facade;

// Tweens of values, numbers and texts, motions, the screen fade, and the tweeners of the older kit.
static partial class ZVUINew
{
    static readonly ConditionalWeakTable<Text, TypedText> s_typedTexts = [];

    public static TweenHandle? TweenProgressBar(float end_value, float duration, int ease, Transform? trans, string? path = null) =>
        Find<ZVUIProgressBar>(trans, path) is { } bar
            ? Tween.Free(bar, static b => b.Value, static (b, v) => b.Value = v, end_value, duration).SetEase((Ease)ease)
            : null;

    /// <summary>Fills the image anticlockwise.</summary>
    public static void ShowTextureFillAmountAnimation(Transform? trans, string? path, float startValue, float endValue, float time)
    {
        if (Find<Image>(trans, path) is not { } image) return;
        image.FillAmount = startValue;
        image.FillClockwise = false;
        Tween.Free(image, static i => i.FillAmount, Fill, endValue, time);

        static void Fill(Image image, float amount)
        {
            image.Kind = ImageKind.Filled;
            image.FillAmount = amount;
        }
    }

    /// <summary>
    /// Rolls a whole number in a label, or hands each value to set_func. It stops when the label goes inactive. The result is always null.
    /// </summary>
    public static TweenHandle? TweenNumber(Transform? text_trans, float from_num, float to_num, float duration, int ease,
        Action<float>? set_func = null)
    {
        if (Find<Text>(text_trans) is not { } text) return null;
        int? shown = null;
        Roll(text, from_num, to_num, duration, ease, set_func ?? (sample =>
        {
            var number = (int)sample;
            if (number != shown) text.Content = number.ToString(CultureInfo.InvariantCulture);
            shown = number;
        }));
        return null;
    }

    /// <summary>Like TweenNumber, but it never writes the label itself.</summary>
    public static TweenHandle? TweenLongNumber(
        Transform? text_trans, long from_num, long to_num, float duration, int ease, Action<long>? set_func = null,
        Action? complete_func = null)
    {
        if (Find<Text>(text_trans) is { } text)
            Roll(text, from_num, to_num, duration, ease, set_func).OnComplete(() => complete_func?.Invoke());
        return null;
    }

    /// <summary>A tween of a plain number, which belongs to no object.</summary>
    public static TweenHandle TweenTo(float from_num, float to_num, float duration, int ease, Action<float>? set_func = null,
        Action? complete_func = null)
    {
        var tween = Tween.Feed(from_num, to_num, duration, value => set_func.CallAll(value))
            .SetEase((Ease)ease)
            .OnComplete(() => complete_func?.Invoke());
        return TweenHandle.EndAtReload(tween);
    }

    /// <summary>Rolls a number in steps, each with a punch of this scale.</summary>
    public static void TweenLabel(SceneObject? obj, int from_num, int to_num, float scale, float show_time)
    {
        if (obj != null) obj.GetOrAdd<ZVTweenLabel>().TweenNum(obj, from_num, to_num, scale, show_time);
    }

    /// <summary>
    /// Types the label's text anew, also if it is being typed already. At a speed of 0 or less, the text stays whole. Another text that the
    /// label gets meanwhile ends the typing.
    /// </summary>
    public static void DOText(float charsPerSecond, Transform? trans, string? path = null)
    {
        if (Find<Text>(trans, path) is not { Content: { Length: > 0 } whole } text) return;
        if (s_typedTexts.TryGetValue(text, out var last) && whole == last.Shown) whole = last.Whole;
        Tween.KillAllOf(text);
        text.Content = whole;
        if (charsPerSecond <= 0) return;

        // A label that shrinks by itself would change its size with each letter, so it is fitted to the whole text once.
        var shrinking = text is ZVUIImgText { AutoShrink: true } label ? label : null;
        shrinking?.UpdateAutoShrink();
        shrinking?.AutoShrink = false;

        var typed = new TypedText(text, whole);
        s_typedTexts.AddOrUpdate(text, typed);
        Tween typing = default;
        typing = Tween.Of(text, static _ => 0L, (_, count) =>
        {
            if (!typed.Show((int)count)) typing.Kill();
        }, typed.Length, whole.Length / charsPerSecond).SetEase(Ease.Linear).SetLate().OnKill(() =>
        {
            s_typedTexts.Remove(text);
            shrinking?.AutoShrink = true;
        });
    }

    /// <summary>Stops DOText. The label keeps what has been typed.</summary>
    public static void KillDOText(Transform? trans, string? path = null)
    {
        if (Find<Text>(trans, path) is { } text) Tween.KillAllOf(text);
    }

    public static void ResetTypeWriterEffect(Transform? trans, string? path = null) =>
        Find<ZVTypewriterEffect>(trans, path)?.ResetToBeginning();

    public static void FinishTypeWriterEffect(Transform? trans, string? path = null) => Find<ZVTypewriterEffect>(trans, path)?.Finish();

    public static TweenHandle? DOShakePosition(float duration, Vector3 strength, int vibrato, Transform? trans, string? path = null) =>
        GetTarget(trans, path)?.TweenShake(duration, strength, vibrato);

    /// <summary>Flies along a curve with these control points.</summary>
    public static void StartCurveMove(Transform? trans, Vector3[]? poss, float duration, Action? callback = null) =>
        FindOrAdd<ZVCurveMove>(trans)?.Begin(poss, duration, ScriptCallbacks.UntilReload(callback));

    /// <summary>
    /// Fades the topmost cameras from or to black: those of depth 1000 and more, and those in the same ten as the highest one below.
    /// </summary>
    public static void PlayScreenFade(bool fade_in, float duration)
    {
        const int alwaysFaded = 1000;
        var top = Camera.All.Select(camera => camera.Depth).Where(depth => depth < alwaysFaded).Append(0).Max();
        foreach (var camera in Camera.All.Where(camera => camera.Depth >= alwaysFaded || Band(camera.Depth) == Band(top)).ToArray())
        {
            var fade = camera.SceneObject.Add<ScreenFadeController>();
            fade.duration = duration;
            fade.fade_in = fade_in;
        }

        static int Band(float depth) => (int)MathF.Floor(depth) / 10;
    }

    public static void BeginPlayTween(bool forward, Transform? trans, string? path = null) =>
        Find<KitPlayTween>(trans, path)?.Play(forward);

    /// <summary>Plays every alpha tweener between 0 and 1.</summary>
    public static void SetFade(Transform? trans, bool forward, float duration)
    {
        foreach (var tweener in Each<KitTweenAlpha>(trans, Reach.Active))
        {
            tweener.From = 0;
            tweener.To = 1;
            tweener.Duration = duration;
            tweener.Play(forward);
        }
    }

    /// <summary>Starts or removes a pulse of the scale. It always takes a second each way: duration has no effect.</summary>
    public static void CreateOrDestroytween(Transform? trans, bool flag, float duration = 1)
    {
        if (!flag && Find<KitTweenScale>(trans) is { } stopped)
        {
            // A pulse that is switched on again in this frame goes on.
            stopped.Enabled = false;
            Tween.Call(stopped, () =>
            {
                if (!stopped.Enabled) stopped.DestroyNow();
            });
        }
        else if (flag && FindOrAdd<KitTweenScale>(trans) is { } pulse)
        {
            pulse.From = Vector3.One;
            pulse.To = new Vector3(1.1f);
            pulse.Duration = 1;
            pulse.Style = KitTweener.Styles.PingPong;
            pulse.Play(forward: true);
        }
    }

    public static void DestroyAllTweenColor(Transform? trans)
    {
        foreach (var tweener in Each<KitTweenColor>(trans, Reach.Active)) tweener.DestroyNow();
    }

    public static void DestroyAllUITweener(Transform? trans)
    {
        foreach (var tweener in Each<KitTweener>(trans, Reach.Active)) tweener.DestroyNow();
    }

    public static void RemoveTweenPosition(Transform? trans, string? path = null) => Find<KitTweenPosition>(trans, path)?.DestroyNow();

    /// <summary>Gives the tweener a curve with one key for each entry of `time`.</summary>
    public static void SetUITweenerAnimationCurve(KitTweener? tweener, float[] time, float[] value, float[] in_tangent, float[] out_tangent)
    {
        if (tweener != null)
            tweener.Curve = new AnimationCurve(time.Select((at, i) => new CurveKey(at, value[i], in_tangent[i], out_tangent[i])));
    }

    static Tween Roll<T>(Text text, T start, T end, float duration, int ease, Action<T>? show)
    {
        Tween roll = default;
        roll = Tween.Feed(start, end, duration, sample =>
        {
            if (text.SceneObject.ActiveInHierarchy) show.CallAll(sample, "set_func");
            else roll.Kill();
        });
        return TweenHandle.EndAtReload(roll.SetEase((Ease)ease).SetOwner(text));
    }
}
