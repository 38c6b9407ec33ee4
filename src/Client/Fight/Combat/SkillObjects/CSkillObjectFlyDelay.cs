namespace ZorvGame;

/// <summary>
/// Strikes the area around a point after a delay. A skill with a channel time strikes again at each interval until that time is used up.
/// </summary>
sealed class CSkillObjectFlyDelay : CSkillObjectBase
{
    // In milliseconds: until the next hit, between hits, and what is left of the channel.
    int m_delayTime;
    int m_intervalTime;
    int m_channelTime;

    /// <summary>More hits are due.</summary>
    public bool m_isContinue { get; private set; }

    public override bool IsDelaySkill() => true;

    public void SetDelayTime(int milliseconds)
    {
        m_delayTime = milliseconds;
        BattleOutput.Views.SetSkillDuration(m_mtBase!, milliseconds);
    }

    public override bool EnterFrame(int frameIndex)
    {
        if (Waits(frameIndex)) return true;
        if (!base.EnterFrame(frameIndex)) return false;
        if (!m_isContinue || !IsDelayEnd() || GetOwner() is not { } owner) return true;
        Cast.Resume(owner, m_skillId, out var cast)?.ActivateOnceFlyDelay(this, cast);
        BeHit(m_curPos);
        m_isContinue = m_delayTime >= 1;
        return true;
    }

    protected override void CreateData(CCreature owner, SkillCsvInfo row)
    {
        m_channelTime = owner.GetSkillInfo(m_skillId).Data?.ChannelTime ?? 0;
        m_delayTime = row.DelayTime;
        m_intervalTime = owner.GetAcceleratedTime(row.ChargesOrInterval);
        m_isContinue = true;
    }

    /// <summary>The view makes the effect of index 0 by itself, so only later ones are announced.</summary>
    protected override void Appear()
    {
        if (m_index >= 1) m_mtBase?.DoCmd(ViewCommands.DynamicEffect(create: true, m_index, Map.ToWorldPos(m_curPos)));
    }

    /// <summary>Counts one frame down, and returns whether a hit is due.</summary>
    bool IsDelayEnd()
    {
        var isChannel = m_channelTime >= 1;
        if (isChannel) m_channelTime -= EGameFSP.clientFrameMsTime;
        m_delayTime -= EGameFSP.clientFrameMsTime;
        if (m_delayTime >= 1) return false;
        if (isChannel && m_channelTime >= m_intervalTime) m_delayTime = m_intervalTime;
        return true;
    }
}
