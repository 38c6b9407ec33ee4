namespace ZorvGame;

/// <summary>
/// Where the controlled hero goes at a level event, how he turns, and which skills he may then use. Null changes nothing.
/// </summary>
sealed record AiStatus(int Index, Vector2d? ForceMovePos = null, int? ForceRotDir = null, int[]? SkillIds = null);
