using Engine.Objects;

namespace BTGuide.Trigger;

/// <summary>Asks the scripts whether the player is in one of some scenes.</summary>
sealed class TriggerConditionInScene : TriggerCheck
{
    public static Func<int, bool> OnCheck { get; set; } = GuideHooks.Yes;

    /// <summary>Values of SceneType. An empty list allows every scene.</summary>
    [Setting] public int[] TriggerScenes { get; set; } = [0];

    protected override bool Holds()
    {
        if (TriggerScenes is null or []) return true;
        foreach (var scene in TriggerScenes)
            if (OnCheck(scene)) return true;
        return false;
    }
}
