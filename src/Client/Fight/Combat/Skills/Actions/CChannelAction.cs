namespace ZorvGame;

/// <summary>The behaviour of a running channel. All creatures share one; the state lies in their CActionParams.</summary>
sealed class CChannelAction
{
    const int ShortestTickGap = 100;

    /// <summary>One frame of the channel. False if the caster may no longer use the skill.</summary>
    public bool Heartbeat(CActionParams action)
    {
        if (!CanDoThisActionInThisStatus(action)) return false;
        var step = Math.Min(EGameFSP.clientFrameMsTime, action.m_continuance);
        action.m_continuance -= step;
        action.m_intervalElapsed -= step;

        var serial = action.Serial;
        while (action.m_intervalElapsed <= 0 && !action.m_actor.IsDie())
        {
            if (Cast.Resume(action.m_actor, action.m_skillId, out var cast) is not { } logic) return false;
            logic.activateEachTick(cast, action.m_firstCallBack);

            // The tick may have ended the channel, for example by killing the caster with reflected damage.
            if (action.Serial != serial) break;
            action.m_firstCallBack = false;
            action.m_intervalElapsed += Math.Max(action.m_interval, ShortestTickGap);
        }
        return true;
    }

    /// <summary>A disturbance costs the channel one interval. Returns whether any time is left.</summary>
    public bool onDisturb(CActionParams action)
    {
        action.m_continuance = Math.Max(action.m_continuance - action.m_interval, 0);
        return action.m_continuance > 0;
    }

    static bool CanDoThisActionInThisStatus(CActionParams action) =>
        action.m_actor.skillCanUseThisSkillInThisStatus(action.m_actor.GetTarDepParams(action.m_skillId).m_activatedSkill)
            == SystemMessageKey.SYSMSG_OK;
}
