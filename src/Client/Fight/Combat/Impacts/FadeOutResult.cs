namespace ZorvGame;

/// <summary>Why an impact has ended. Only the end of its duration is noted.</summary>
enum FadeOutResult { None, Time, Damages, ReachPos, Skill }
