using Client.UI.Framework.Motions;

namespace cctween;

/// <summary>Runs a motion a number of times; below 1 means for ever.</summary>
sealed class Repeat(Motion motion, int times) : Motion(new RepeatPlan(motion, times));
