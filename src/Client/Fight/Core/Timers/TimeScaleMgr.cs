using Engine.Frames;
using Engine.Tweens;

namespace ZorvGame;

/// <summary>Sets the engine's time scale for the battle.</summary>
sealed class TimeScaleMgr : ServerSingleton<TimeScaleMgr>
{
    float _curTimeScale = 1;
    Tween _slowMotion;

    public override void Init() => _curTimeScale = 1;

    /// <summary>Also ends a slow motion, which would otherwise undo a pause or the speed of the next battle.</summary>
    public void SetTimeScale(float scale)
    {
        _slowMotion.Kill();
        Apply(scale);
    }

    /// <summary>
    /// Runs on unscaled time. It starts from the scale last set through this manager, even if others have changed the engine's since.
    /// </summary>
    public Tween TweenTimeScale(float endValue, float duration, float delay, Ease ease) =>
        Tween.To(() => _curTimeScale, Apply, endValue, duration).SetDelay(delay).SetEase(ease).SetUnscaled();

    /// <summary>Holds the scale for some real seconds, and then fades it back to 1.</summary>
    internal void PlaySlowMotion(float scale, float seconds, float fadeSeconds)
    {
        SetTimeScale(scale);
        _slowMotion = TweenTimeScale(1, fadeSeconds, seconds, Ease.Linear);
    }

    void Apply(float scale)
    {
        _curTimeScale = scale;
        Clock.Scale = scale;
    }
}
