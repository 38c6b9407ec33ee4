using Client.UI.Framework.Motions;

namespace cctween;

/// <summary>Runs motions one after the other.</summary>
sealed class Sequence(Motion? motion, params Motion?[]? others) : Motion(new SequencePlan(Join(motion, others)));
