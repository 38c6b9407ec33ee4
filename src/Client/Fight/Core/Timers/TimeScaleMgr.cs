using Engine.Frames;
using Engine.Tweens;

namespace ZorvGame;

/// <summary>Sets the engine's time scale for the battle.</summary>
sealed class TimeScaleMgr : ServerSingleton<TimeScaleMgr>
{
    float _curTimeScale = 1;

    public override void Init() => _curTimeScale = 1;

    public void SetTimeScale(float scale) => Clock.Scale = _curTimeScale = scale;

    /// <summary>Runs on unscaled time. It starts from the scale last set through this manager, even if others have changed the engine's since.</summary>
    public Tween TweenTimeScale(float endValue, float duration, float delay, Ease ease) =>
        Tween.To(() => _curTimeScale, SetTimeScale, endValue, duration).SetDelay(delay).SetEase(ease).SetUnscaled();
}
