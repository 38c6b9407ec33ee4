/*
 * Puts its Condition to the static OnCheck hook once per start; TriggerCheck keeps the answer and
 * turns it into the task's result.
 */
using BTGuide.Editor.Config;
using BTGuide.Plot;
using Engine.Objects;

namespace BTGuide.Trigger;

/// <summary>Asks the scripts whether a condition holds.</summary>
sealed class TriggerCondition : TriggerCheck
{
    public static Func<Condition, bool> OnCheck { get; set; } = GuideHooks.Yes;

    [Setting] public Condition Condition { get; set; } = new();

    /// <summary>
    /// Reverse isn't applied here, because the hook does that; negating again would cancel it.
    /// </summary>
    protected override bool Holds() => OnCheck(Condition);

    public override string ToString() =>
        $"{(Condition.Reverse ? "[!]" : "")}{(ConditionType)Condition.Type}[{Condition.ID};{Condition.Num}]";
}
