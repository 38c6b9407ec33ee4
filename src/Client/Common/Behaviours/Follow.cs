using Engine.Objects;

namespace Client.Common.Behaviours;

/// <summary>Moves its object to the target's position every frame.</summary>
sealed class Follow : Behaviour
{
    [Setting] public Transform? Target { get; set; }

    protected override void FirstStep() => FollowTarget();

    protected override void Step() => FollowTarget();

    public void FollowTarget()
    {
        if (Target != null) Transform.Position = Target.Position;
    }
}
