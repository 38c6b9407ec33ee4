using Client.UI.Framework.Motions;
using Engine.Frames;
using Engine.Objects;
using Engine.Tweens;

namespace Client.UI.Kit.Tweeners;

/// <summary>The base of the older kit's tweeners. One plays on unscaled time while it is enabled, and disables itself at its end.</summary>
abstract class KitTweener : Behaviour, IKitTweener
{
    public enum Styles { Once, Loop, PingPong }

    /// <summary>The share of the time, from 0 to 1.</summary>
    float _factor;

    bool _isForward = true;

    [Setting] public Styles Style { get; set; }

    /// <summary>The length of one pass, in seconds.</summary>
    [Setting] public float Duration { get; set; } = 1;

    [Setting] public AnimationCurve Curve { get; set; } = ZVTweener.DefaultAnimationCurve;

    public bool IsPlaying => IsOn;

    /// <summary>Plays on from where it stands, towards the end or the start.</summary>
    public void Play(bool forward)
    {
        _isForward = forward;
        Enabled = true;
    }

    /// <summary>Shows the value at this share of the way from From to To.</summary>
    protected abstract void Apply(float share);

    protected override void Step()
    {
        _factor += (_isForward ? 1 : -1) * (Duration > 0 ? (float)Clock.UnscaledDelta / Duration : 1);
        if (_isForward ? _factor >= 1 : _factor <= 0)
        {
            if (Style == Styles.Once) Enabled = false;
            else if (Style == Styles.Loop) _factor -= MathF.Floor(_factor);
            else
            {
                _factor = _isForward ? 2 - _factor : -_factor;
                _isForward = !_isForward;
            }
            _factor = Math.Clamp(_factor, 0, 1);
        }
        Apply(Curve.Evaluate(_factor));
    }
}
