namespace ZorvGame;

/// <summary>A bullet that flies straight, through walls, and hits the first enemy that it touches. It ends in the frame after its hit.</summary>
sealed class CSkillObjectFly : CSkillObjectBase
{
    bool m_hit;

    /// <summary>The flight is over, and the bullet stays for a while. It still hits whoever comes near.</summary>
    bool m_FlyEnd;

    int m_stayTime;

    public override bool IsFlySkill() => true;

    public override bool EnterFrame(int frameIndex)
    {
        if (Waits(frameIndex)) return true;
        if (m_hit || IsOverFly(frameIndex) || !base.EnterFrame(frameIndex)) return false;
        m_hit = IsFlyHit();
        return true;
    }

    protected override void CreateData(CCreature owner, SkillCsvInfo row)
    {
        m_hit = false;
        m_FlyEnd = false;
        m_stayTime = Times.Stay;
        SetPaths(m_dirPos, m_skillId, m_moveSpeed);
    }

    bool IsOverFly(int frameIndex)
    {
        if (m_FlyEnd) return (m_stayTime -= EGameFSP.clientFrameMsTime) <= 0;
        if (!IsFlightTimeOver(frameIndex)) return false;
        if (m_stayTime < 1) return true;
        StopMove();
        BattleOutput.Views.StopBullet(m_mtBase!);
        m_FlyEnd = true;
        return false;
    }

    /// <summary>A bullet whose owner has left hits nobody.</summary>
    bool IsFlyHit()
    {
        if (GetOwner() is not { } owner || Map.Scan(new TScanAeSkillFly(owner, m_curPos)) is not { } target) return false;
        Strike(owner, target);
        return true;
    }
}
