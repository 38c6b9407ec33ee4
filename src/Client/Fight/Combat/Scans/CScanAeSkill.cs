namespace ZorvGame;

/// <summary>
/// Collects the creatures in a circle, a sector or a rectangle. The allies of a hero are heroes, and those of a monster are monsters.
/// </summary>
sealed class CScanAeSkill : CScanOpr<TScanAeSkill>
{
    Strip _rectangle;

    protected override (Vector2d Min, Vector2d Max) init()
    {
        if (mParams.angle != TScanAeSkill.RectangleAngle) return BoxAround(mParams.pos, mParams.Reach);
        _rectangle = mParams.Rectangle;
        return (_rectangle.Min, _rectangle.Max);
    }

    protected override bool onFindObj(CCreature creature)
    {
        var me = mParams.me;
        var isWanted = mParams.findSelfCamp ? !me.isEnemy(creature) && me.IsPlayer() == creature.IsPlayer() : me.isEnemy(creature);
        if (isWanted && !creature.isUnbreakable() && Contains(creature.m_curPos)) mParams.targets.Add(creature);
        return true;
    }

    /// <summary>A sector opens from the caster, even if its centre lies elsewhere.</summary>
    bool Contains(Vector2d point)
    {
        if (mParams.angle == TScanAeSkill.RectangleAngle) return _rectangle.Contains(point);
        if (Vector2d.Distance(mParams.pos, point) > mParams.Reach) return false;
        var me = mParams.me;
        return mParams.angle is < 1 or > 359 || CAlgoFP.angle(me.m_curPos, point, me.m_dirPos.x, me.m_dirPos.y) <= mParams.angle;
    }
}
