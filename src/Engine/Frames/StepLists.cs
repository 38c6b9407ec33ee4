/*
 * Sorts behaviours into one StepList per callback and runs those lists when the frame loop asks.
 * Add and Remove look up the class's overrides, found once by reflection and then cached, so a
 * behaviour costs nothing for callbacks that it doesn't override. New behaviours also wait in a
 * queue until RunFrameSteps calls their FirstStep; until then all lists but the animation one skip
 * them.
 */
using System.Reflection;
using Engine.Objects;
using Engine.UI.Immediate;

namespace Engine.Frames;

/// <summary>Caches which step methods each class overrides, and registers its behaviours only in the matching lists.</summary>
static class StepLists
{
    /// <summary>
    /// Flags, because a class can override several callbacks. First has no list of its own: it only
    /// makes Add queue a class that overrides nothing else.
    /// </summary>
    [Flags]
    enum Kinds { None = 0, First = 1, Frame = 2, Late = 4, Fixed = 8, Animation = 16, Gui = 32 }

    static readonly Dictionary<Type, Kinds> s_kinds = [];
    /// <summary>
    /// Behaviours waiting for FirstStep, in the order they were added. Each remembers its index, so
    /// Remove can null its entry without a search or a shift.
    /// </summary>
    static readonly List<Behaviour?> s_beginners = [];
    static readonly StepList s_frame = new("Step", static b => b.Step());
    static readonly StepList s_late = new("LateStep", static b => b.LateStep());
    static readonly StepList s_fixed = new("FixedStep", static b => b.FixedStep());
    /// <summary>
    /// Animate also runs on behaviours that are still waiting for FirstStep, such as those added
    /// after this frame's frame steps.
    /// </summary>
    static readonly StepList s_animation = new("Animate", static b => b.Animate(), afterFirstStep: false);
    static readonly StepList s_gui = new("OnGui", Gui.Call);
    static long s_lastWake;

    /// <summary>
    /// Numbers only grow, and Clear doesn't restart them, so a later wake sorts behind all earlier
    /// ones.
    /// </summary>
    public static long NextWakeNumber() => ++s_lastWake;

    public static void Add(Behaviour item)
    {
        var kinds = KindsOf(item.GetType());
        if (kinds == Kinds.None) return;
        if (!item.HasStarted)
        {
            item.BeginnerIndex = s_beginners.Count;
            s_beginners.Add(item);
        }
        if ((kinds & Kinds.Frame) != 0 && item.NeedsStep) s_frame.Add(item);
        if ((kinds & Kinds.Late) != 0) s_late.Add(item);
        if ((kinds & Kinds.Fixed) != 0) s_fixed.Add(item);
        if ((kinds & Kinds.Animation) != 0) s_animation.Add(item);
        if ((kinds & Kinds.Gui) != 0) s_gui.Add(item);
    }

    public static void Remove(Behaviour item)
    {
        var kinds = KindsOf(item.GetType());
        if (kinds == Kinds.None) return;
        // The remembered index can be stale once the queue has been cleared and refilled, so the
        // entry must be this very item before it is nulled.
        if (!item.HasStarted && item.BeginnerIndex < s_beginners.Count && ReferenceEquals(s_beginners[item.BeginnerIndex], item))
            s_beginners[item.BeginnerIndex] = null;
        // NeedsStep isn't asked here, since it may have changed since Add. Removing an item that
        // isn't listed does nothing.
        if ((kinds & Kinds.Frame) != 0) s_frame.Remove(item);
        if ((kinds & Kinds.Late) != 0) s_late.Remove(item);
        if ((kinds & Kinds.Fixed) != 0) s_fixed.Remove(item);
        if ((kinds & Kinds.Animation) != 0) s_animation.Remove(item);
        if ((kinds & Kinds.Gui) != 0) s_gui.Remove(item);
    }

    /// <summary>
    /// Applies a changed NeedsStep to the frame list alone. Outside a pass, adding an item that is
    /// already listed just rewrites its slot.
    /// </summary>
    public static void RefreshFrameStep(Behaviour item)
    {
        if (item.NeedsStep) s_frame.Add(item);
        else s_frame.Remove(item);
    }

    /// <summary>
    /// The loop must go on until NextFixedStep returns false, because that last call gives Delta
    /// back its frame value. With steps of 0.02 s, a first frame of 0.1 s runs five.
    /// </summary>
    public static void RunFixedSteps()
    {
        while (Clock.NextFixedStep()) s_fixed.Run();
    }

    /// <summary>Runs FirstStep on all new behaviours, including those added meanwhile, and then Step on all behaviours.</summary>
    public static void RunFrameSteps()
    {
        // Count is read anew each turn, so behaviours that a FirstStep adds are started in this
        // same loop.
        for (var i = 0; i < s_beginners.Count; i++)
        {
            if (s_beginners[i] is not { } item) continue;
            // Set before the call, so a FirstStep that throws isn't tried again, and one that
            // removes and adds its own behaviour doesn't queue it twice.
            item.HasStarted = true;
            try
            {
                item.FirstStep();
            }
            catch (Exception e)
            {
                item.LogFailure("FirstStep", e);
            }
        }
        s_beginners.Clear();
        s_frame.Run();
    }

    public static void RunAnimations() => s_animation.Run();

    public static void RunLateSteps() => s_late.Run();

    public static void RunGui() => s_gui.Run();

    public static void Clear()
    {
        s_beginners.Clear();
        s_frame.Clear();
        s_late.Clear();
        s_fixed.Clear();
        s_animation.Clear();
        s_gui.Clear();
    }

    static Kinds KindsOf(Type type)
    {
        // On a miss, kinds is None, and the checks below add to it.
        if (s_kinds.TryGetValue(type, out var kinds)) return kinds;
        if (Overrides(type, nameof(Behaviour.FirstStep))) kinds |= Kinds.First;
        if (Overrides(type, nameof(Behaviour.Step))) kinds |= Kinds.Frame;
        if (Overrides(type, nameof(Behaviour.LateStep))) kinds |= Kinds.Late;
        if (Overrides(type, nameof(Behaviour.FixedStep))) kinds |= Kinds.Fixed;
        if (Overrides(type, nameof(Behaviour.Animate))) kinds |= Kinds.Animation;
        if (Overrides(type, nameof(Behaviour.OnGui))) kinds |= Kinds.Gui;
        s_kinds[type] = kinds;
        return kinds;
    }

    /// <summary>
    /// DeclaringType is the most derived class that declares the method, so an override inherited
    /// from a class in between counts too. The empty parameter list leaves out overloads with
    /// parameters.
    /// </summary>
    static bool Overrides(Type type, string method) =>
        type.GetMethod(method, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, Type.EmptyTypes)!.DeclaringType
            != typeof(Behaviour);
}
