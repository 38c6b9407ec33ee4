using System.Numerics;

namespace ZorvGame;

/// <summary>
/// An effect on the ground at the aim. All its effects use the first fly row, and only that of index 0 is moved to the aim.
/// </summary>
sealed class CViewSkillAoe() : CViewSkillBase(eMtType.MtSkill_Aoe)
{
    protected override void CreateEffectEnt(int index, Vector3 tarPos)
    {
        CreateEffectOf(m_flyData[0], index);
        if (index == 0) GetEnt(0)?.SetPos(m_curSkillCmd.m_endPos);
    }
}
