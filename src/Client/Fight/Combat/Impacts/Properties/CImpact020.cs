using static ZorvGame.CreatureProp;

namespace ZorvGame;

/// <summary>
/// Changes a property permanently: by a value plus the source's defence, or by curing a percentage of the source's maximum health.
/// The skill's cure factors scale both. A percentage of any other property is added to its bonus, unscaled.
/// </summary>
sealed class CImpact020 : PropertyLogic
{
    const int PropFrom = 4;

    public override void onActive(CImpact impact, CCreature me) => Change(GetPropFirstValue(impact, me), impact, me, isInterval: false);

    protected override int GetPropFirstValue(CImpact impact, CCreature me) => impact.GetImpactParam(PropFirstValue);

    protected override void OnIntervalOver(CImpact impact, CCreature me)
    {
        Change(impact.GetImpactParam(PropIntervalValue), impact, me, isInterval: true);
        PlayEffect(BattleIds.ImpactTickEffect, me);
    }

    static void Change(int amount, CImpact impact, CCreature me, bool isInterval)
    {
        var (prop, type) = SubjectAt(impact, 1);
        if (type == AttrEffectType.Value) me.AddPropNum(prop, Scaled(amount + Source(CREATURE_PROPID_RUNE_DEFENCE)));
        else if (prop != CREATURE_PROPID_HPCUR) me.ChangeProp(prop, type, amount);
        else if (type == AttrEffectType.Percent)
            me.OnCure(Scaled(amount * Source(CREATURE_PROPID_HPMAXCUR) / 100), impact.GetCaster(), impact.m_skillId, impact);

        long Source(CreatureProp of) => SourceProp(impact, me, impact.GetImpactParam(PropFrom), of);

        int Scaled(long value)
        {
            var data = BattleTables.SkillData(impact.m_skillDataId);
            var level = impact.GetLevel();
            var percent = (isInterval ? data?.GetCureIntervalFactorBySkillLv(level) : data?.GetCureFactorBySkillLv(level)) ?? 100;
            return int.CreateSaturating(value * FixedMath.Create(percent, 100) >> FixedMath.SHIFT_AMOUNT);
        }
    }
}
