using System.Collections;
using System.Globalization;
using System.Numerics;
using Client.Common;
using Client.UI.Kit;
using Engine.Frames;
using Engine.Objects;
using Engine.Routines;
using Engine.Tweens;
using Engine.UI.Texts;

namespace Client.UI.Framework.Motions;

/// <summary>
/// Rolls the text on its object up through whole numbers, or shows texts one after the other. Either way the text swells.
/// </summary>
sealed class ZVTweenLabel : Behaviour
{
    const float PunchSeconds = 0.25f;

    public sealed class TweenParam
    {
        public string text = "";
        public float scale = 1;
        public float showTime;
    }

    /// <summary>The texts that are shown each time the component is enabled.</summary>
    [Setting] public List<TweenParam> tweenParams = [];

    /// <summary>Called after the last text, but not after a roll.</summary>
    public readonly List<Callback> onFinished = [];

    Routine? _routine;
    Tween _scaling;

    /// <summary>The number on which the running roll ends.</summary>
    long? _rollsTo;

    Text? mLabel => Get<Text>();

    /// <summary>Shows one text on the object, which grows to this scale meanwhile.</summary>
    public static ZVTweenLabel Begin(SceneObject go, string text, float scale, float showTime)
    {
        var label = go.GetOrAdd<ZVTweenLabel>();
        label.tweenParams = [new TweenParam { text = text, scale = scale, showTime = showTime }];
        label.Play(label.ShowTexts());
        return label;
    }

    public void SetOnFinished(Callback callback)
    {
        onFinished.Clear();
        onFinished.Add(callback);
    }

    /// <summary>
    /// Rolls from one number up to another in real seconds, and then removes this component. It ends a roll that is under way.
    /// </summary>
    /// <param name="go">Not used; callers pass the component's own object.</param>
    public void TweenNum(SceneObject? go, long from, long to, float scale, float showTime)
    {
        tweenParams.Clear();
        if (IsOn) Play(Roll(from, to, scale, showTime));
        else EndRoll(to >= from ? to : null);
    }

    /// <summary>Shows the end of a roll that is under way.</summary>
    internal void EndRoll()
    {
        if (_rollsTo != null) EndRoll(_rollsTo);
    }

    protected override void OnEnable() => Play(ShowTexts());

    /// <summary>A label that is hidden during a roll must not come back with a number from halfway.</summary>
    protected override void OnDisable()
    {
        if (_rollsTo is not { } last) return;
        Show(last);
        _rollsTo = null;
        ScaleTo(1, PunchSeconds);
    }

    void Play(IEnumerator steps)
    {
        if (!IsOn) return;
        _routine?.Stop();
        _rollsTo = null;
        _scaling.Kill();
        Transform.LocalScale = Vector3.One;
        _routine = StartRoutine(steps);
    }

    IEnumerator ShowTexts()
    {
        foreach (var entry in tweenParams.ToArray())
        {
            ScaleTo(entry.scale, entry.showTime);
            mLabel?.Content = entry.text;
            yield return Wait.Seconds(entry.showTime);
        }
        onFinished.CallAll();
    }

    IEnumerator Roll(long from, long to, float scale, float showTime)
    {
        ScaleTo(scale, PunchSeconds);
        if (to >= from) _rollsTo = to;
        var start = Clock.RealTime;
        var count = (double)to - from + 1;
        for (double index = 0; index < count; index = Math.Floor((Clock.RealTime - start) / showTime * count))
        {
            Show(from + (long)Math.Max(index, 0));
            yield return Wait.EndOfFrame;
            if (showTime <= 0) break;
        }
        EndRoll(_rollsTo);
    }

    void EndRoll(long? last)
    {
        _rollsTo = null;
        if (last is { } number) Show(number);
        ScaleTo(1, PunchSeconds);
        DestroyNow();
    }

    void Show(long number) => mLabel?.Content = number.ToString(CultureInfo.InvariantCulture);

    void ScaleTo(float scale, float seconds)
    {
        _scaling.Kill();
        _scaling = Transform.TweenScale(new Vector3(scale), seconds);
    }
}
