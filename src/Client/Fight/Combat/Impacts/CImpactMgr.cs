namespace ZorvGame;

/// <summary>Fills impacts from the impact table.</summary>
static class CImpactMgr
{
    public static bool InitImpactFromData(int typeId, int skillId, CImpact impact, CCreature? sender) => false;
}
