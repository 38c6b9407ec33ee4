namespace ZorvGame;

/// <summary>Several bullets, each of which the logic makes, moves and removes.</summary>
sealed class CViewSkillMultiBullet() : CViewSkillBase(eMtType.MtSkill_MultiBullet);
