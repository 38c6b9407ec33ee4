namespace ZorvGame;

/// <summary>Kills the holder when it ends, which limits the life of a summon.</summary>
sealed class CImpact031 : CImpactLogic
{
    public override void onFadeOut(CImpact impact, CCreature me) => me.KillSelf();
}
