namespace ZorvGame;

/// <summary>A hero's hit may be scaled. His quality row gives the chance (HPAdditional) and the percentage (AtkAdditional).</summary>
sealed class CImpact036 : TriggerLogic
{
    const int EffectId = 0;

    public override void onDamageTarget(CImpact impact, CCreature me, CCreature target, ref int damage, int skillId)
    {
        var row = QualityRow(me);
        if (!me.IsPlayer() || !Holds(row?.HPAdditional ?? 0, me, range: 100)) return;
        damage = int.CreateSaturating((long)damage * (row?.AtkAdditional ?? 100) / 100);
        Show(impact, EffectId, me);
    }
}
