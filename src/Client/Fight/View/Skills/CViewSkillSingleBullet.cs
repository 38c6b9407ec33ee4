namespace ZorvGame;

/// <summary>One bullet, which follows the logic's flying object.</summary>
sealed class CViewSkillSingleBullet() : CViewSkillBase(eMtType.MtSkill_SingleBullet)
{
    /// <summary>Leaves the bullet where it is.</summary>
    public void StopMove() => m_Move = false;
}
