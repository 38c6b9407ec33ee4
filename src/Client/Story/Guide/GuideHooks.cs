using BTGuide.Plot;
using BTGuide.Trigger;
using Engine;
using Engine.Lua;
using Engine.Trees;

namespace BTGuide;

/// <summary>What the static hooks of all guide tasks share.</summary>
static class GuideHooks
{
    /// <summary>The default answer to every condition.</summary>
    public static bool Yes<T>(T question) => true;

    /// <summary>False, with an error in the log, for a script's function whose environment is closed.</summary>
    public static bool CanCall(Delegate callback)
    {
        if (LuaFunction.Of(callback) is not { IsAlive: false }) return true;
        Log.Error("guide", "func has been disposed");
        return false;
    }

    /// <summary>Puts the defaults back, and then stops all trees, so that no hook of the old scripts is called.</summary>
    public static void UnInit()
    {
        TriggerActionSelector.ActionType = TriggerActionSelector.NoAction;
        TriggerGuide.ResetHooks();
        TriggerCondition.OnCheck = PlotCondition.OnCheck = Yes;
        TriggerConditionInScene.OnCheck = Yes;
        TriggerConditionViewShow.OnCheck = Yes;
        Plot.Plot.SetEvent(null, null);
        BehaviourTree.HaltAll();
    }
}
