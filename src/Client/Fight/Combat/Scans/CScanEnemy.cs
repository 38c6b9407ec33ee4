/*
 * Keeps a shrinking limit: init sets it to the radius, and each closer enemy lowers it and becomes
 * the target that Run returns.
 */
namespace ZorvGame;

/// <summary>Finds the nearest enemy that can be attacked. A monster counts only while its AI is running.</summary>
sealed class CScanEnemy : CScanOpr<TScanEnemy>
{
    long m_distance;

    protected override (Vector2d Min, Vector2d Max) init()
    {
        m_distance = mParams.radius;
        return BoxAround(mParams.me.m_curPos, mParams.radius);
    }

    protected override bool onFindObj(CCreature creature)
    {
        if (mParams.me.GetOwner() is not { } owner) return false;
        if (creature == mParams.notarget || (mParams.mScanPlayer && !creature.IsPlayer()) || !owner.isEnemy(creature)
            || !creature.CanBeTargeted()) return true;
        if (creature is CMonster monster && (!monster.HasRunningAi || !monster.Map.IsMonsterCanScan(monster))) return true;
        var distance = Vector2d.Distance(creature.m_curPos, mParams.me.m_curPos);
        // Strictly less, so a creature exactly at the radius is left out, and of two equally near
        // the first visited wins.
        if (distance < m_distance)
        {
            m_distance = distance;
            target = creature;
        }
        return true;
    }
}
