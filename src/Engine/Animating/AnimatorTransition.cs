namespace Engine.Animating;

/// Leads from one state to another. The first in the list whose conditions hold is taken.
public sealed class AnimatorTransition
{
    /// Empty for any state. A transition from any state leads back into its own one only by a trigger.
    public string From { get; set; } = "";

    public string To { get; set; } = "";

    /// Not before the state has played this far: 1 is its end.
    public float After { get; set; }

    /// Seconds in which one state's values go over into the other's.
    public float Duration { get; set; }

    /// "wave", "!open", "speed > 0.5": all must hold. Numbers compare by &lt;, >, = and !=.
    public string[] If { get; set; } = [];

    // Worked out by the controller.
    internal AnimatorState? Source { get; set; }
    internal AnimatorState Target { get; set; } = null!;
    internal AnimatorCondition[] Conditions { get; set; } = [];
    internal bool HasTrigger { get; set; }
}
