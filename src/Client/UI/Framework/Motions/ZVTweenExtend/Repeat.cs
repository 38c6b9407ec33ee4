using Client.UI.Framework.Motions;

namespace ZVTweenExtend;

/// <summary>Runs a motion a number of times; below 1 means for ever.</summary>
sealed class Repeat : Motion
{
    Repeat(MotionPlan plan) : base(plan) { }

    public static Repeat Create(Motion motion, int times) => new(new RepeatPlan(motion, times));
}
