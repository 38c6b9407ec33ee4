using Client.Common;
using Engine.Animating;
using Engine.Objects;

namespace Client.Presentation.Props;

/// <summary>Gives each animator below it a random "Offset" from 0 to 1, so that equal objects don't move in step.</summary>
sealed class AnimationRandom : Behaviour
{
    bool _isDue;

    // An animator resets its parameters when its object becomes active, which for a child happens after this call.
    protected override void OnEnable() => _isDue = true;

    protected override void Step()
    {
        if (!_isDue) return;
        _isDue = false;
        foreach (var animator in new Each<Animator>(Transform, Reach.All)) animator.SetFloat("Offset", Random.Shared.NextSingle());
    }
}
