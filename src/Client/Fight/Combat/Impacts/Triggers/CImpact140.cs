namespace ZorvGame;

/// <summary>
/// Gives the holder an impact when his energy changes and is at or above a threshold in ten-thousandths; then it cools down.
/// </summary>
sealed class CImpact140 : TriggerLogic
{
    const int EnergyThreshold = 0, BuffId = 1, EffectId = 2, IntervalMS = 3;
    const int OwnNextFrame = 0;

    public override void onEnergyChanged(CImpact impact, CCreature me)
    {
        var level = impact.GetLevel();
        var ratio = me.GetEnergyMax() is not 0 and var max ? (long)me.GetEnergy() * CombatConst.NUMERICAL_RATIO / max : 0;
        if (ratio < impact.GetImpactParam(EnergyThreshold, level) || me.CurrentFrame < impact.m_ownParams[OwnNextFrame]) return;

        // The cooldown starts first, because the impact that is applied may give energy, which would call this again.
        var frames = (impact.GetImpactParam(IntervalMS, level) + EGameFSP.clientFrameMsTime - 1) / EGameFSP.clientFrameMsTime;
        impact.m_ownParams[OwnNextFrame] = me.CurrentFrame + frames;
        AddCastersBuff(impact.GetImpactParam(BuffId, level), impact, me);
        Show(impact, EffectId, me, level);
    }
}
