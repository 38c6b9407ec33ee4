namespace ZorvGame;

/// <summary>Gives the holder up to five impacts whenever he kills a hero.</summary>
sealed class CImpact107 : TriggerLogic
{
    public override void onKillPlayer(CImpact impact, CCreature me, CPlayer victim) => AddBuffs(impact, me, me, first: 0);
}
