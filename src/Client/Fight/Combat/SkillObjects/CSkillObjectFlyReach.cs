namespace ZorvGame;

/// <summary>A bullet that chases the target of its cast, over walls, and hits nobody else.</summary>
sealed class CSkillObjectFlyReach : CSkillObjectBase
{
    const long HIT_DISTANCE = FixedMath.One / 10;

    CCreature? m_target;
    bool m_hit;

    public override bool IsFlyReach() => true;

    public override bool EnterFrame(int frameIndex)
    {
        if (Waits(frameIndex)) return true;
        if (m_hit) return false;
        if (!IsOverFly(frameIndex))
        {
            // The bullet aims before it moves; otherwise it would land where a walking target stood a frame ago.
            var owner = GetOwner();
            if (owner != null) MoveToPos();
            var lives = base.EnterFrame(frameIndex);
            m_hit = owner != null && IsFlyHit(owner);
            if (lives) return true;
        }
        BeHit(m_curPos);
        return false;
    }

    protected override void CreateData(CCreature owner, SkillCsvInfo row)
    {
        m_target = owner.GetTarDepParams(m_skillId).GetTargetObj();
        m_hit = false;
        SetPaths(m_dirPos, m_skillId, m_moveSpeed);
    }

    protected override void LetGo()
    {
        m_target = null;
        base.LetGo();
    }

    /// <summary>The flight time counts only once the target is dead.</summary>
    bool IsOverFly(int frameIndex) => m_target?.IsDie() != false && IsFlightTimeOver(frameIndex);

    void MoveToPos()
    {
        if (m_target == null) return;
        SetPaths(CAlgoFP.CalcDir(m_target.m_curPos, m_curPos), 0, m_moveSpeed);
        m_moveTarget = m_target.m_curPos;
    }

    bool IsFlyHit(CCreature owner)
    {
        if (m_target == null || Vector2d.Distance(m_target.m_curPos, m_curPos) > HIT_DISTANCE) return false;
        Strike(owner, m_target);
        return true;
    }
}
