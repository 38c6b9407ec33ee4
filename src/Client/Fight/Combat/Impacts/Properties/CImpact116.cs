namespace ZorvGame;

/// <summary>Like CImpact115, but it changes the property only on activation, and permanently.</summary>
sealed class CImpact116 : CImpact115
{
    public override void onFadeOut(CImpact impact, CCreature me) { }

    protected override void OnIntervalOver(CImpact impact, CCreature me) { }
}
