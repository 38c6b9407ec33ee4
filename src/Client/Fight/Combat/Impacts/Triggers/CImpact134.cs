/*
 * Filters each hit its holder deals down to normal attacks, then rolls a chance read at the
 * impact's level.
 */
namespace ZorvGame;

/// <summary>A hit of the holder's normal attack may give him an impact.</summary>
sealed class CImpact134 : TriggerLogic
{
    const int Probability = 0, BuffId = 1, EffectId = 2;

    public override void onDamageTarget(CImpact impact, CCreature me, CCreature target, ref int damage, int skillId)
    {
        if (BattleTables.Skill(skillId) is not { } row) return;
        if (BattleTables.SkillData(row.DataIdOf(me.GetSkillLvBySkillId(skillId))) is not { IsNormalAttack: true }) return;
        // Rolled last, so a hit of any other skill draws no random number.
        if (!Holds(impact.GetImpactParam(Probability, impact.GetLevel()), me)) return;
        AddCastersBuff(impact.GetImpactParam(BuffId), impact, me);
        Show(impact, EffectId, me);
    }
}
