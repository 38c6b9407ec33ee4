using Engine.Frames;
using Engine.Objects;

namespace Engine.Animating.Skeletons;

/// <summary>A 2D skeleton in a scene.</summary>
public sealed class SkeletonAnimation : Behaviour
{
    SkeletonPlayer? _player;

    [Setting] public AnimationClip[] Animations { get; set; } = [];
    [Setting] public string StartingAnimation { get; set; } = "";
    [Setting] public bool StartingLoop { get; set; }

    public SkeletonPlayer Player => _player ?? StartAnew();

    /// <summary>Replaces the player, and with it its listeners, by one that plays the starting animation.</summary>
    public SkeletonPlayer StartAnew()
    {
        _player = new SkeletonPlayer(Transform, Animations);
        _player.SetAnimation(StartingAnimation, StartingLoop);
        return _player;
    }

    internal override void Animate() => Player.Advance((float)Clock.Delta);
}
