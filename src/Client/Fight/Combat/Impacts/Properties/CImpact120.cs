/*
 * Both hooks share Cure and differ only in which amount they read; no sum is kept, so the end
 * takes nothing back.
 */
namespace ZorvGame;

/// <summary>Cures on activation and at each interval: by a flat amount, or by ten-thousandths of a maximum health.</summary>
sealed class CImpact120 : CImpactLogic
{
    const int PropValueType = 0, PropFirstValue = 1, PropIntervalValue = 2, PropFrom = 3;

    public override void onActive(CImpact impact, CCreature me) => Cure(PropFirstValue, impact, me);

    protected override void OnIntervalOver(CImpact impact, CCreature me)
    {
        Cure(PropIntervalValue, impact, me);
        PlayEffect(BattleIds.ImpactTickEffect, me);
    }

    static void Cure(int amountIndex, CImpact impact, CCreature me)
    {
        var level = impact.GetLevel();
        var type = (AttrEffectType)impact.GetImpactParam(PropValueType, level);
        if (type is not (AttrEffectType.Value or AttrEffectType.Percent)) return;
        // As a long, the amount can be multiplied by a large maximum health without overflowing an
        // int.
        long amount = impact.GetImpactParam(amountIndex, level);
        if (type == AttrEffectType.Percent)
        {
            var maxHealth = SourceProp(impact, me, impact.GetImpactParam(PropFrom, level), CreatureProp.CREATURE_PROPID_HPMAXCUR);
            // Multiplying first keeps small shares: 500 of 3000 health gives 1500000 / 10000 =
            // 150, while dividing first would give 0.
            amount = amount * maxHealth / CombatConst.NUMERICAL_RATIO;
        }
        me.OnCure(int.CreateSaturating(amount), impact.GetCaster(), impact.m_skillId, impact);
    }
}
