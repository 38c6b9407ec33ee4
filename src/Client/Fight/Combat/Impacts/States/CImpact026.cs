namespace ZorvGame;

/// <summary>
/// Passes all damage of the holder on to the monster that cast it, and ends once that monster is dead. Its effect and icon then stay.
/// </summary>
sealed class CImpact026 : CImpactLogic
{
    public override void onDamage(CImpact impact, CCreature me, CCreature? attacker, ref int damage, int skillId, CImpact? damageImpact)
    {
        var bearer = CMonsterMgr.Get(impact.m_casterId, me.MapID);
        if (bearer != null && bearer != me && !bearer.IsDie())
        {
            using var nesting = Nesting.Enter(impact);
            if (nesting.IsRefused) return;
            bearer.OnDamage(damage, attacker, skillId: skillId, impact: damageImpact);
            damage = 0;
        }
        if (bearer == null || bearer.IsDie()) impact.MarkFadeOutFlag();
    }
}
