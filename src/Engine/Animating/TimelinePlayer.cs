/*
 * Stores a duration in seconds as a setting and plays nothing itself.
 */
using Engine.Objects;

namespace Engine.Animating;

public sealed class TimelinePlayer : Behaviour
{
    /// <summary>In seconds.</summary>
    [Setting] public float Duration { get; set; }
}
