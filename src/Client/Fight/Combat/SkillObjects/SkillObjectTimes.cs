namespace ZorvGame;

/// <summary>The times of a skill object, in milliseconds.</summary>
/// <param name="Begin">After its creation, until it starts to act; at once for 0 or less.</param>
/// <param name="End">How long it flies after that; no limit for 0 or less. A barrier counts it from its creation.</param>
/// <param name="Live">After its creation, until it ends in any case.</param>
/// <param name="Stay">How long a straight bullet stays where its flight has ended.</param>
readonly record struct SkillObjectTimes(int Begin, int End, int Live, int Stay);
