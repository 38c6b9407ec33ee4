namespace Engine.Animating;

/// <summary>Leads from one state to another. The first in the list whose conditions hold is taken.</summary>
public sealed class AnimatorTransition
{
    /// <summary>Empty for any state. A transition from any state leads back into its own one only by a trigger.</summary>
    public string From { get; set; } = "";

    public string To { get; set; } = "";

    /// <summary>Not before the state has played this far: 1 is its end.</summary>
    public float After { get; set; }

    /// <summary>Seconds in which one state's values go over into the other's.</summary>
    public float Duration { get; set; }

    /// <summary>"wave", "!open", "speed > 0.5": all must hold. Numbers compare by &amp;lt;, >, = and !=.</summary>
    public string[] If { get; set; } = [];

    // Worked out by the controller.
    internal AnimatorState? Source { get; set; }
    internal AnimatorState Target { get; set; } = null!;
    internal AnimatorCondition[] Conditions { get; set; } = [];
    internal bool HasTrigger { get; set; }
}
