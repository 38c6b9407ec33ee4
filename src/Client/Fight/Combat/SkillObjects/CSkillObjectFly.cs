namespace ZorvGame;

/// <summary>
/// A bullet that flies straight, over walls, and hits the first enemy that it touches. It ends in the frame after its hit.
/// </summary>
sealed class CSkillObjectFly : CSkillObjectBase
{
    bool m_hit;

    /// <summary>The flight is over, and the bullet stays for a while. It still hits whoever comes near.</summary>
    bool m_FlyEnd;

    int m_stayTime;

    /// <summary>How many whole units behind the bullet its next test before the first move lies; negative once it may move.</summary>
    int _gap;

    public override bool IsFlySkill() => true;

    public override bool EnterFrame(int frameIndex)
    {
        if (Waits(frameIndex)) return true;
        if (m_hit || IsOverFly(frameIndex)) return false;
        m_hit = HitsBeforeMuzzle();
        if (m_hit) return true;
        if (!base.EnterFrame(frameIndex)) return false;
        m_hit = IsFlyHit(m_curPos);
        return true;
    }

    protected override void CreateData(CCreature owner, SkillCsvInfo row)
    {
        m_hit = false;
        m_FlyEnd = false;
        m_stayTime = Times.Stay;
        _gap = Vector2d.Distance(owner.m_curPos, m_curPos) < FixedMath.Create(CCreature.MuzzleDistance + 1) ? CCreature.MuzzleDistance : -1;
        SetPaths(m_dirPos, m_skillId, m_moveSpeed);
    }

    bool IsOverFly(int frameIndex)
    {
        if (m_FlyEnd)
        {
            m_stayTime -= EGameFSP.clientFrameMsTime;
            return m_stayTime <= 0;
        }
        if (!IsFlightTimeOver(frameIndex)) return false;
        if (m_stayTime < 1) return true;
        StopMove();
        BattleOutput.Views.StopBullet(m_mtBase!);
        m_FlyEnd = true;
        return false;
    }

    /// <summary>A bullet appears ahead of its caster, so before its first move it hits whoever stands between the two.</summary>
    bool HitsBeforeMuzzle()
    {
        for (; _gap >= 0; _gap--)
            if (IsFlyHit(m_curPos - m_movedirPos * _gap)) return true;
        return false;
    }

    /// <summary>A bullet whose owner has left hits nobody.</summary>
    bool IsFlyHit(Vector2d pos)
    {
        if (GetOwner() is not { } owner || Map.Scan(new TScanAeSkillFly(owner, pos)) is not { } target) return false;
        Strike(owner, target);
        return true;
    }
}
