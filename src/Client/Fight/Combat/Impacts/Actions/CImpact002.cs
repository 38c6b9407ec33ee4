namespace ZorvGame;

/// <summary>Refills the bullets of the controlled hero.</summary>
sealed class CImpact002 : CImpactLogic
{
    public override void onActive(CImpact impact, CCreature me) => (me as CMasterPlayer)?.OnReloadFinish();
}
