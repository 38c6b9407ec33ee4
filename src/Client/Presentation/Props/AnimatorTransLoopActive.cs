using Engine.Animating;
using Engine.Objects;

namespace Client.Presentation.Props;

/// <summary>
/// Restarts its whole object, particles included, each time that the first animator below it has played its state through.
/// </summary>
sealed class AnimatorTransLoopActive : Behaviour
{
    Animator? _animator;

    protected override void FirstStep() => _animator = SceneObject.GetBelow<Animator>();

    protected override void Step()
    {
        if (_animator == null || _animator.Current().NormalizedTime < 1) return;
        SceneObject.Active = false;
        SceneObject.Active = true;
    }
}
