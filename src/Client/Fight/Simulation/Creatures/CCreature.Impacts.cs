namespace ZorvGame;

// The impacts that a creature holds. An impact that has ended ("faded out") stays in the list until the creature's next step.
abstract partial class CCreature
{
    const int MaxImpactNum = 40;

    readonly List<CImpact> m_impacts = [];
    int m_sNSeedOfImpacts;

    /// <summary>
    /// The impacts in the order of their arrival, including those that ended in this frame. The records are pooled, so don't keep them.
    /// </summary>
    public IReadOnlyList<CImpact> ImpactGetImpactList() => m_impacts;

    /// <summary>
    /// Activates an impact, and keeps it if it is timed. If one of the same type is running, only its duration restarts.
    /// False if it was refused or has missed.
    /// </summary>
    public bool ImpactRegisterImpact(CImpact impact)
    {
        if (_isDestroyed || impact.GetLogic() is not { } logic || (isUnbreakable() && impact.Row.Stand == 0)) return false;
        using var nesting = Nesting.Enter(impact);
        if (nesting.IsRefused) return false;
        Map.ImpactReceived?.Invoke(impact);
        if (!impact.IsOvertimed())
        {
            logic.onActive(impact, this);
            return true;
        }
        if (ImpactReplaceMutuallyExclusiveImpact(impact)) return true;
        if (!ImpactAddNewImpact(impact)) return false;

        // The activation may have ended the impact already, by killing its holder.
        if (!impact.IsFadeOut()) ShowImpact(impact, show: true);
        return true;
    }

    /// <summary>
    /// Swaps one impact for another, which takes over its interval and its first own parameter. States stay set meanwhile.
    /// </summary>
    public void ImpactReplaceImpact(CImpact old, CImpact successor)
    {
        var looksDifferent = old.m_typeId != successor.m_typeId;
        successor.m_serialNo = ++m_sNSeedOfImpacts;
        old.m_isRelease = true;
        successor.m_isRelease = true;
        ImpactOnImpactFadeOut(old, bDelEffectShow: looksDifferent);
        successor.m_ownParams[0] = old.m_ownParams[0];
        successor.m_intervalElapsed = old.m_intervalElapsed;
        if (successor.IsOvertimed() && ImpactAddNewImpact(successor) && looksDifferent && IsPlayer())
            ShowImpactEffect(successor, show: true);
        successor.m_isRelease = false;
    }

    /// <summary>Ends an impact; a second call does nothing. If its KindId is -1, its effect and icon stay on the view.</summary>
    public void ImpactOnImpactFadeOut(CImpact impact, bool bDelEffectShow = true)
    {
        if (impact.IsFadeOut()) return;
        impact.MarkFadeOutFlag();
        impact.GetLogic()?.onFadeOut(impact, this);
        if (bDelEffectShow && impact.m_kindId != CImpact.NoKind && impact.IsOvertimed()) ShowImpact(impact, show: false);
    }

    public void ImpactEnterFrame()
    {
        if (m_impacts.Count == 0) return;
        ImpactCleanupAllFadeOutImpacts();
        foreach (var (impact, logic) in Running) logic.EnterFrame(impact, this);
    }

    /// <summary>Ends the impacts that a stun breaks.</summary>
    public void ImpactOnFaintDisplay()
    {
        foreach (var (impact, _) in Running)
            if (impact.Row.IsLoop) ImpactOnImpactFadeOut(impact);
    }

    public void ImpactOnDieDisplay()
    {
        foreach (var (impact, _) in Running) ImpactOnImpactFadeOut(impact);
    }

    /// <summary>
    /// Ends up to needDispel impacts of a type, or all for 0, and returns how many. Those that are fading already count too.
    /// </summary>
    public int ImpactDispelSpecificImpactByTypeId(int typeId, int needDispel = 0)
    {
        var dispelled = 0;
        // Ending an impact may add others, which are skipped, or end the battle, which empties the list.
        var count = m_impacts.Count;
        for (var index = 0; index < count && index < m_impacts.Count; index++)
        {
            if (m_impacts[index].m_typeId != typeId) continue;
            ImpactOnImpactFadeOut(m_impacts[index]);
            dispelled++;
            if (dispelled == needDispel) break;
        }
        return dispelled;
    }

    /// <summary>The first running impact of a kind.</summary>
    public CImpact? ImpactGetFirstImpactOfSpecificImpactId(int kindId)
    {
        foreach (var (impact, _) in Running)
            if (impact.m_kindId == kindId) return impact;
        return null;
    }

    public bool ImpactHaveImpactOfSpecificImpactId(int kindId) => ImpactGetFirstImpactOfSpecificImpactId(kindId) != null;

    /// <summary>The first impact of a type, even a fading one.</summary>
    public CImpact? ImpactGetFirstImpactOfSpecificTypeId(int typeId) => m_impacts.FirstWith(static impact => impact.m_typeId, typeId);

    public bool IsOwnShieldImpact()
    {
        foreach (var (_, logic) in Running)
            if (logic.IsShieldImpact()) return true;
        return false;
    }

    bool ImpactReplaceMutuallyExclusiveImpact(CImpact newcomer)
    {
        foreach (var (impact, _) in Running)
        {
            if (impact.m_typeId != newcomer.m_typeId) continue;
            impact.m_continuanceElapsed = 0;
            return true;
        }
        return false;
    }

    bool ImpactAddNewImpact(CImpact impact)
    {
        if (m_impacts.Count >= MaxImpactNum || impact.GetLogic() is not { } logic) return false;
        impact.m_serialNo = ++m_sNSeedOfImpacts;
        impact.Retain();
        m_impacts.Add(impact);
        logic.onActive(impact, this);
        return !impact._miss;
    }

    void ImpactCleanupAllFadeOutImpacts()
    {
        var kept = 0;
        for (var index = 0; index < m_impacts.Count; index++)
        {
            if (m_impacts[index].IsFadeOut()) m_impacts[index].Release();
            else m_impacts[kept++] = m_impacts[index];
        }
        m_impacts.RemoveRange(kept, m_impacts.Count - kept);
    }

    void ReleaseImpacts()
    {
        foreach (var impact in m_impacts) impact.Release();
        m_impacts.Clear();
    }

    void ShowImpact(CImpact impact, bool show)
    {
        ShowImpactEffect(impact, show);
        if (impact.Row.Icon > 0) m_mtBase?.DoCmd(ViewCommands.BuffIcon(show, impact.Row.Icon));
    }

    void ShowImpactEffect(CImpact impact, bool show)
    {
        if (impact.Row.EffectId > 0) m_mtBase?.DoCmd(ViewCommands.Buff(show, impact.Row.EffectId, (int)impact.Row.EffectBind));
    }
}
