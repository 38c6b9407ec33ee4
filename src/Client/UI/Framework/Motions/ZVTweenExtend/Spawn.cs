/*
 * Hands the motions that Join gathers from both parameters to a SpawnPlan, which runs them.
 */
using Client.UI.Framework.Motions;

namespace ZVTweenExtend;

/// <summary>Runs motions together.</summary>
sealed class Spawn : Motion
{
    Spawn(MotionPlan plan) : base(plan) { }

    public static Spawn Create(Motion? motion, params Motion?[]? others) => new(new SpawnPlan(Join(motion, others)));
}
