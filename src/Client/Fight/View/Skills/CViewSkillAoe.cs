using System.Numerics;

namespace ZorvGame;

/// <summary>An effect on the ground at the aim. Every fly index shows the first fly row, and only index 0 lies at the aim.</summary>
sealed class CViewSkillAoe() : CViewSkillBase(eMtType.MtSkill_Aoe)
{
    protected override void CreateEffectEnt(int index, Vector3 tarPos)
    {
        CreateEffectOf(m_flyData[0], index);
        if (index == 0) GetEnt(0)?.SetPos(m_curSkillCmd.m_endPos);
    }
}
