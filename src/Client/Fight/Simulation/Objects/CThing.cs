namespace ZorvGame;

/// <summary>Anything that takes part in a battle. Its registry owns it; maps, zones and barrier lists only refer to it.</summary>
abstract class CThing(EThingType kind, long uid)
{
    readonly EThingType m_classId = kind;

    /// <summary>Unique within the registry of its kind. Only a pooled thing ever changes it.</summary>
    protected long m_uId = uid;

    public long GetId() => m_uId;

    public EThingType GetClassId() => m_classId;

    /// <summary>Called by the registry when it drops the thing.</summary>
    public virtual void Destory() { }

    /// <summary>Whether this is the hero whom the player steers.</summary>
    public virtual bool IsMaster() => false;
    public virtual bool IsCreature() => false;

    /// <summary>Whether this is a hero, steered or not.</summary>
    public virtual bool IsPlayer() => false;
    public virtual bool IsMonster() => false;
    public virtual bool IsNormalMonster() => false;
    public virtual bool IsBoss() => false;

    /// <summary>Whether this is a boss with a row in the boss table, whose death ends the level.</summary>
    public virtual bool IsRealBoss() => false;
    public virtual bool IsPilar() => false;
    public virtual bool IsPoliceCar() => false;
    public virtual bool IsCanDestroyPoliceCar() => false;
    public virtual bool IsOilDrum() => false;
    public virtual bool IsTreasureChest() => false;

    /// <summary>Whether this is a monster that blocks the way.</summary>
    public virtual bool IsBarrier() => false;
    public virtual bool IsMapAreaObj() => false;
    public virtual bool IsFlySkill() => false;
    public virtual bool IsFlyReach() => false;
    public virtual bool IsDelaySkill() => false;
    public virtual bool IsBarrierSkill() => false;
}
