namespace ZorvGame;

/// <summary>
/// A rectangle that blocks the way for a time. It stops everybody who stands in it when it is put up, and hits the enemies among them.
/// </summary>
sealed class CSkillObjectBarrier : CSkillObjectBase
{
    bool m_isCreateBarrier;

    public override bool IsBarrierSkill() => true;

    public override bool EnterFrame(int frameIndex)
    {
        if (!IsCanFly(frameIndex)) return true;
        if (Times.End > 0 && Elapsed(frameIndex) > Times.End) return false;
        if (!m_isCreateBarrier)
        {
            // Without its caster the barrier has no shape, and an empty shape would block everything.
            if (Cast.Resume(GetOwner(), m_skillId, out var cast) is not { } logic) return false;
            var area = CreateBarrier(cast);
            (m_pos1, m_pos2, m_pos3, m_pos4) = area;
            Map.SetPropBarrier(this, true);
            m_isCreateBarrier = true;
            CreateBarrierEnd(cast, logic, area);
        }
        return base.EnterFrame(frameIndex);
    }

    protected override void CreateData(CCreature owner, SkillCsvInfo row) => m_isCreateBarrier = false;

    /// <summary>A skill that is aimed at a point puts the barrier there; any other puts it in front of the caster.</summary>
    Strip CreateBarrier(in Cast cast)
    {
        var row = cast.Row;
        var from = cast.Caster.m_curPos;
        var dir = cast.Request.m_direction == Vector2d.zero ? cast.Caster.m_dirPos : cast.Request.m_direction;
        var halfWidth = FixedMath.Create(row.Radius + 1f);
        if (row.ClickType == eSelect_Targe.Select_Pos)
            return Strip.Between(m_curPos - dir * (row.Width + 1), m_curPos + dir * (row.Width + 1), dir, halfWidth);

        m_curPos = from + dir * row.MaxRange / 2;
        BattleOutput.Views.AimSkill(m_mtBase!, Map.ToWorldPos(from + dir), dir.ToVector3());
        Appear();
        return Strip.Between(from + dir, from + dir * (row.MaxRange + 1), dir, halfWidth);
    }

    void CreateBarrierEnd(in Cast cast, CSkillDataLogic logic, Strip area)
    {
        using var caught = TargetList.Rent();
        Map.Scan(new TScanAeSkillBarrier(caught, area));
        if (caught.Count == 0) return;
        cast.Info.GetLogic()?.onServerActivateOnce(cast, caught, m_curPos);
        foreach (var creature in caught)
        {
            creature.DoIdle();
            creature.StopMove();
            BeHit(creature);
            if (cast.Caster.isEnemy(creature)) logic.EffectOnUnitOnce(cast, creature, critical: false);
        }
    }
}
