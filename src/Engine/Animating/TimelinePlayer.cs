using Engine.Objects;

namespace Engine.Animating;

public sealed class TimelinePlayer : Behaviour
{
    /// In seconds.
    [Setting] public float Duration { get; set; }
}
