using Engine.Objects;

namespace BTGuide.Trigger;

/// <summary>Asks the scripts whether a window is open, and compares the answer with IsShowing.</summary>
sealed class TriggerConditionViewShow : TriggerCheck
{
    public static Func<string, bool> OnCheck { get; set; } = GuideHooks.Yes;

    [Setting] public bool IsShowing { get; set; } = true;
    [Setting] public string ViewName { get; set; } = "";

    protected override bool Holds() => OnCheck(ViewName) == IsShowing;
}
