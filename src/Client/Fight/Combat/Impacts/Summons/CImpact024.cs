namespace ZorvGame;

/// <summary>Summons two guards behind the holder. Their monster and their impact are fixed, whatever the row says.</summary>
sealed class CImpact024 : SummonLogic
{
    protected override ReadOnlySpan<float> Offsets => [-1.5f, 2, -1.5f, 2, -1.5f, -2, -1.5f, -2];

    protected override void Summon(CImpact impact, CCreature me, Vector2d pos)
    {
        if (Create(me, BattleIds.GuardMonster, pos, heading: 0) is not { } guard) return;
        using var startBuff = CImpactMgr.Create(BattleIds.GuardImpact);
        if (startBuff != null) me.Map.RegisterImpactEvent(guard, null, startBuff);
    }
}
