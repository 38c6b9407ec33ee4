using BTGuide.Plot;
using BTGuide.Trigger;
using Engine.Trees;

namespace BTGuide;

/// <summary>What the static hooks of all guide tasks share.</summary>
static class GuideHooks
{
    /// <summary>The default answer to every condition.</summary>
    public static bool Yes<T>(T question) => true;

    /// <summary>Puts the defaults back, and then stops all trees, so that no hook of the old scripts is called.</summary>
    public static void UnInit()
    {
        TriggerActionSelector.ActionType = TriggerActionSelector.NoAction;
        TriggerGuide.ResetHooks();
        PlotCondition.OnCheck = Yes;
        TriggerCondition.OnCheck = Yes;
        TriggerConditionInScene.OnCheck = Yes;
        TriggerConditionViewShow.OnCheck = Yes;
        Plot.Plot.SetEvent(null, null);
        BehaviourTree.HaltAll();
    }
}
