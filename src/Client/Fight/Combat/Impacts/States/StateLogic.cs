namespace ZorvGame;

/// <summary>
/// Switches states on when the impact begins, and switches the same ones off when it ends. States are not counted, so the first
/// of two impacts to end clears the state that they share.
/// </summary>
abstract class StateLogic : CImpactLogic
{
    /// <summary>One bit for each entry of refixStates that the impact has switched on.</summary>
    const int OwnSwitched = 0;

    protected abstract ReadOnlySpan<DState> refixStates { get; }

    public override void onActive(CImpact impact, CCreature me)
    {
        if (!TakesHold(impact, me) || impact.m_isRelease) return;
        for (var index = 0; index < refixStates.Length; index++)
        {
            if (!Wants(impact, index)) continue;
            me.SetState(refixStates[index], true);
            impact.m_ownParams[OwnSwitched] |= 1 << index;
        }

        // A stun whose own row has IsLoop has just ended itself, and would otherwise last for ever.
        if (impact.IsFadeOut()) onFadeOut(impact, me);
    }

    public override void onFadeOut(CImpact impact, CCreature me)
    {
        if (impact.m_isRelease) return;
        for (var index = 0; index < refixStates.Length; index++)
            if ((impact.m_ownParams[OwnSwitched] >> index & 1) != 0) me.SetState(refixStates[index], false);
    }

    /// <summary>
    /// Whether to switch on this entry of refixStates. By default, that is so if the parameter of the same index is not 0.
    /// </summary>
    protected virtual bool Wants(CImpact impact, int index) => impact.GetImpactParam(index) != 0;

    /// <summary>
    /// Whether the impact works on its holder. Control immunity stops an enemy's impact. If the row's Stand is -1, immunity stops a
    /// friend's too, and so do a jump and invulnerability.
    /// </summary>
    protected virtual bool TakesHold(CImpact impact, CCreature me)
    {
        var isGentle = impact.Row.Stand == -1;
        var isImmune = me.CheckState(DState.State_ControlImmunity) && (isGentle || impact.GetCaster()?.isEnemy(me) == true);
        if (isImmune || (isGentle && me.CheckState(DState.State_Jump)))
        {
            impact._miss = true;
            return false;
        }
        if (isGentle && me.isUnbreakable()) return false;
        return impact.m_typeId != BattleIds.ControlThatSparesBosses || !me.IsBoss();
    }
}
