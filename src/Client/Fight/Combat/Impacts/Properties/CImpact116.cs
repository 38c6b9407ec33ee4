namespace ZorvGame;

/// <summary>The first change of logic 115, for good.</summary>
sealed class CImpact116 : CImpact115
{
    public override void onFadeOut(CImpact impact, CCreature me) { }

    protected override void OnIntervalOver(CImpact impact, CCreature me) { }
}
