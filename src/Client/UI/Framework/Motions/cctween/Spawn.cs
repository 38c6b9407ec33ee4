using Client.UI.Framework.Motions;

namespace cctween;

/// <summary>Runs motions together.</summary>
sealed class Spawn(Motion? motion, params Motion?[]? others) : Motion(new SpawnPlan(Join(motion, others)));
