namespace ZorvGame;

/// <summary>The behaviour that all impacts of one logic id share.</summary>
abstract class CImpactLogic
{
    public virtual void onDamage(CImpact impact, CCreature me, CCreature? attacker, ref int damage, int skillId, CImpact? damageImpact) { }
}
