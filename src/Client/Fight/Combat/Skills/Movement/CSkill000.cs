namespace ZorvGame;

/// <summary>Moves nobody.</summary>
sealed class CSkill000 : CSkillLogic;
