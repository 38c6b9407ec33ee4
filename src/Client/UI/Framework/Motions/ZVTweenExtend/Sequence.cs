using Client.UI.Framework.Motions;

namespace ZVTweenExtend;

/// <summary>Runs motions one after the other.</summary>
sealed class Sequence : Motion
{
    Sequence(MotionPlan plan) : base(plan) { }

    public static Sequence Create(Motion? motion, params Motion?[]? others) => new(new SequencePlan(Join(motion, others)));
}
