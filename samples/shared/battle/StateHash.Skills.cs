/*
 * Feeds a creature's skill state and the skill objects into the running hash. Lists are added in
 * the order in which they are enumerated, so two runs must agree on that order too, not just on
 * the contents.
 */
using ZorvGame;

namespace Samples;

// The state of skills: cooldowns, casts, impacts, taunts and skill objects.
sealed partial class StateHash
{
    void AddSkills(CCreature creature)
    {
        foreach (var cooldown in creature.Cooldowns) Add(cooldown.id, cooldown.tm, cooldown.sframeIndex);
        var action = creature.m_actionParams;
        Add(action.m_skillId, action.m_continuance, action.m_interval, action.m_intervalElapsed);
        foreach (var impact in creature.ImpactGetImpactList()) AddImpact(impact);
        Add(creature.CurTauntId);
        foreach (var taunt in creature.Taunts) Add(taunt.UID, taunt.PreFrame, taunt.CurTaunt);
        if (creature is CPlayer hero) Add(hero.useBulletCount);
        // The target counts by its id, and -1 stands for none, so losing a target changes the
        // hash.
        if (creature is CMasterPlayer master) Add(master.m_target?.GetId() ?? -1);
    }

    void AddImpact(CImpact impact)
    {
        Add(impact.m_typeId, impact.m_serialNo, impact.m_skillId, impact.m_skillDataId, (int)impact.m_casterType, impact.m_casterId);
        Add(impact.m_continuance, impact.m_continuanceElapsed, impact.m_intervalElapsed);
        // Flags go in as 1 or 0 through the overload for bool.
        Add(impact.IsFadeOut(), impact.IsCriticalHit(), impact._miss);
        foreach (var value in impact.m_ownParams) Add(value);
    }

    void AddSkillObject(CSkillObjectBase skillObject)
    {
        var times = skillObject.Times;
        Add(skillObject.m_skillId, (int)skillObject.m_ownerType, skillObject.m_ownerId, skillObject.m_beginFrameIndex, times.Begin,
            times.End, times.Live);
    }
}
