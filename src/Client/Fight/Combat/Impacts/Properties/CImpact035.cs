namespace ZorvGame;

/// <summary>Changes a hero's property by the HPAdditional of his quality row, while it lasts.</summary>
sealed class CImpact035 : PropertyLogic
{
    protected override int GetPropFirstValue(CImpact impact, CCreature me) => QualityRow(me)?.HPAdditional ?? 0;
}
