namespace ZorvGame;

/// <summary>Collects the creatures that stand where a barrier is put up, except monsters without a side.</summary>
sealed class CScanAeSkillBarrier : CScanOpr<TScanAeSkillBarrier>
{
    protected override (Vector2d Min, Vector2d Max) init() => (mParams.area.Min, mParams.area.Max);

    protected override bool onFindObj(CCreature creature)
    {
        var isProp = creature.IsMonster() && creature.getCampId() == CCreature.NoSide;
        if (!isProp && mParams.area.Contains(creature.m_curPos, mParams.isTriangle)) mParams.targets.Add(creature);
        return true;
    }
}
