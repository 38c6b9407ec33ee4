using Engine.Objects;

namespace Engine.Tweens;

/// <summary>What a tween has been asked to do. The methods of Tween set this, and explain what isn't explained here.</summary>
struct TweenSettings()
{
    /// <summary>The tween ends when this object is destroyed, but Tween.KillAllOf doesn't match it.</summary>
    public EngineObject? Owner;

    /// <summary>The length of one loop, in seconds.</summary>
    public float Duration;

    public float Delay;

    /// <summary>The number of loops; -1 repeats for ever.</summary>
    public int Loops = 1;

    public bool ThereAndBack, IsUnscaled, IsLate, IsPermanent, IsPaused;
    public Ease Ease;
    public AnimationCurve? Curve;
    public Action? Updated, Completed, Killed;
}
