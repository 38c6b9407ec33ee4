using System.Numerics;
using Engine.Animating;
using Engine.Frames;
using Engine.Objects;

namespace Samples;

/// <summary>Walks in a circle around the place where it began. Stands still to wave.</summary>
sealed class Walker : Behaviour
{
    Animator _animator = null!;
    Vector3 _center;
    float _angle;

    [Setting] public float Radius { get; set; } = 1.5f;

    /// <summary>Metres in a second.</summary>
    [Setting] public float Speed { get; set; } = 0.9f;

    protected override void Awake()
    {
        _animator = Require<Animator>();
        _center = Transform.LocalPosition;
        Place();
    }

    protected override void Step()
    {
        if (_animator.Current().Name != "walk" || _animator.IsInTransition()) return;
        _angle += Speed / Radius * (float)Clock.Delta;
        Place();
    }

    void Place()
    {
        var (sin, cos) = MathF.SinCos(_angle);
        Transform.LocalPosition = _center + new Vector3(cos, 0, sin) * Radius;
        Transform.LocalEuler = new Vector3(0, -_angle * Engine.Maths.RadiansToDegrees, 0);
    }

    /// <summary>Sent by the pointer.</summary>
    void OnClick() => _animator.SetTrigger("wave");
}
