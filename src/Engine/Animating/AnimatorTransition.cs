namespace Engine.Animating;

/// <summary>A transition between two states. The first one in the list whose conditions hold is taken.</summary>
public sealed class AnimatorTransition
{
    /// <summary>
    /// The source state, or "" for any state. An any-state transition re-enters its own target state only if it has a trigger.
    /// </summary>
    public string From { get; set; } = "";

    public string To { get; set; } = "";

    /// <summary>The earliest normalised time of the source state at which the transition may start; 1 is the state's end.</summary>
    public float After { get; set; }

    /// <summary>The length of the cross-fade, in seconds.</summary>
    public float Duration { get; set; }

    /// <summary>The conditions, such as "wave", "!open" or "speed > 0.5". All must hold. The operators are &lt;, >, = and !=.</summary>
    public string[] If { get; set; } = [];

    // This and the following properties are filled in by AnimatorController.Link.
    internal AnimatorState? Source { get; set; }
    internal AnimatorState Target { get; set; } = null!;
    internal AnimatorCondition[] Conditions { get; set; } = [];
    internal bool HasTrigger { get; set; }
}
