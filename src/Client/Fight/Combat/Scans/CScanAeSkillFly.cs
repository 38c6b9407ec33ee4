namespace ZorvGame;

/// <summary>Finds an enemy that a bullet touches. It stops at the first zone that has one, so that need not be the nearest.</summary>
sealed class CScanAeSkillFly : CScanOpr<TScanAeSkillFly>
{
    protected override (Vector2d Min, Vector2d Max) init() => BoxAround(mParams.pos, mParams.Radians);

    protected override bool onFindObj(CCreature creature)
    {
        if (!mParams.owner.isEnemy(creature) || Vector2d.Distance(mParams.pos, creature.m_curPos) > mParams.Radians) return true;
        target = creature;
        isContinueFind = false;
        return false;
    }
}
