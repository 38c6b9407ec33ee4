/*
 * Filters a behaviour tree's tasks by type for scripts, and ties script callbacks to the tree's
 * Ended event. The list getters share one generic filter, which builds a new list on each call.
 * Whoever calls AddBehaviorEnd must keep the returned handler, because the event holds that
 * wrapper and not the callback itself.
 */
using BTGuide.Plot;
using BTGuide.Trigger;
using Client.Common;
using Engine.Trees;

namespace BTGuide;

/// <summary>Lets scripts find a tree's tasks by class, and hear of its end. The lists leave out disabled tasks.</summary>
static class BehaviorExtend
{
    public static List<Plot.Plot> GetGuidePlots(BehaviourTree tree) => Enabled<Plot.Plot>(tree);

    public static List<PlotCondition> GetGuidePlotConditions(BehaviourTree tree) => Enabled<PlotCondition>(tree);

    public static List<TriggerCondition> GetGuideTriggerConditions(BehaviourTree tree) => Enabled<TriggerCondition>(tree);

    public static List<TriggerGuide> GetTriggerGuides(BehaviourTree tree) => Enabled<TriggerGuide>(tree);

    /// <summary>
    /// Unlike the lists, this takes the first opera even if it is disabled; null means that the
    /// tree has none.
    /// </summary>
    public static GuideOpera? GetGuideOpera(BehaviourTree tree) => tree.Tasks.OfType<GuideOpera>().FirstOrDefault();

    /// <summary>Returns the handler that RemoveBehaviorEnd takes.</summary>
    public static Action<BehaviourTree> AddBehaviorEnd(BehaviourTree tree, Action<BehaviourTree> callback)
    {
        Action<BehaviourTree> handler = ended =>
        {
            // Checked when the tree ends, not when subscribing, so a callback that can't be called
            // by then is skipped.
            if (Callbacks.CanCall(callback)) callback.CallAll(ended, nameof(tree.Ended));
        };
        tree.Ended += handler;
        return handler;
    }

    public static void RemoveBehaviorEnd(BehaviourTree tree, Action<BehaviourTree> handler) => tree.Ended -= handler;

    /// <summary>
    /// OfType also matches subclasses, so asking for Plot yields PlotClick and PlotDialog too, but
    /// not PlotCondition, which is a Composite.
    /// </summary>
    static List<T> Enabled<T>(BehaviourTree tree) where T : TreeTask => [.. tree.Tasks.OfType<T>().Where(static task => !task.Disabled)];
}
