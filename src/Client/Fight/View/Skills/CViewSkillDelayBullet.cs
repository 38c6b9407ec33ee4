using System.Numerics;

namespace ZorvGame;

/// <summary>
/// A thrown bullet. It flies from the caster's hand to the target in the time that the logic has set, and ends the view on arrival.
/// </summary>
sealed class CViewSkillDelayBullet() : CViewSkillBase(eMtType.MtSkill_DelayBullet)
{
    Vector3 startPos, endPos;
    float duration, passTime;
    bool start;

    protected override void CreateEffectEnt(int index, Vector3 tarPos)
    {
        base.CreateEffectEnt(index, tarPos);
        startPos = m_curSkillCmd.m_startPos;
        endPos = tarPos;
        duration = m_curSkillCmd.m_durationMS / 1000f;
        start = true;
        if (LiveCaster is { } caster)
        {
            m_curSkillCmd.m_startPos = caster.GetPos();
            var hand = m_flyData[0].bindPoint == 0 ? SBindPont.eBindType.Attack : m_flyData[0].bindPoint;
            startPos = BonePosition(caster.GetEnt(), hand) ?? startPos;
        }
        endPos = BonePosition(EntityMgr.Instance.GetEnity(m_curSkillCmd.m_targetHid), SBindPont.eBindType.Hit) ?? endPos;
    }

    public override bool Update(float time, float deltaTime)
    {
        if (!base.Update(time, deltaTime) || m_flyData.Count == 0) return false;
        if (!start) return true;
        passTime += deltaTime;
        GetEnt(0)?.SetPos(duration > 0 ? Vector3.Lerp(startPos, endPos, passTime / duration) : endPos);
        return duration > 0 && passTime <= duration;
    }

    /// <summary>Null also for a hidden model, whose bones are at the hiding place.</summary>
    static Vector3? BonePosition(NewEntity? model, SBindPont.eBindType bone) =>
        model is BoneEntity boned && model.GetActive() ? boned.GetBone(SBindPont.GetBindPont(bone))?.Position : null;
}
