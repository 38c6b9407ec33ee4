using System.Numerics;
using Engine.Objects;
using Engine.Tweens;

namespace Client.Presentation.Props;

/// <summary>Turns its object to and fro for ever.</summary>
sealed class TweenRotate : Behaviour
{
    /// <summary>Local Euler angles.</summary>
    [Setting] public Vector3 endValue;

    /// <summary>Seconds for one way.</summary>
    [Setting] public float duration;

    protected override void FirstStep() =>
        Transform.TweenLocalRotation(endValue, duration).SetEase(Ease.Linear).SetLoops(-1, thereAndBack: true).SetPermanent();
}
