namespace ZorvGame;

/// <summary>What the AIs of all heroes share: they go for the monster that the player selects.</summary>
abstract class CAiHero : CAiCreature
{
    protected CPlayer Hero => (CPlayer)mCreature;

    public override void Init()
    {
        ToIdle();
        FG_EventSystemMgr.Instance.AddListener(FG_GameEvent.PlayerAIReScan, ForceChangeEnemy, Hero.MapID);
    }

    /// <summary>Called when the hero is destroyed.</summary>
    public virtual void UnInit() => FG_EventSystemMgr.Instance.RemoveListener(FG_GameEvent.PlayerAIReScan, ForceChangeEnemy, Hero.MapID);

    protected virtual void OnEnemyForced() { }

    /// <summary>
    /// A point to walk to on the way to an enemy hero. His CAvoidOverlap picks it, so that his attackers don't all walk to one spot.
    /// </summary>
    protected Vector2d PlaceNear(CPlayer enemy, long range) =>
        enemy.m_avoid.getDirPos(Hero.m_curPos, enemy.m_curPos, 0, range, (int)Hero.GetId(), Map.ServerManager);

    void ForceChangeEnemy(object? payload)
    {
        if (payload is long uid && SetCurEnemy(CMonsterMgr.Get(uid, Hero.MapID))) OnEnemyForced();
    }
}
