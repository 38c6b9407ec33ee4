namespace ZorvGame;

/// <summary>
/// What a cast puts on the map. The base class only lives for a time and shows hits. Objects are pooled and reference counted: the map has
/// a reference while the object is on it, and so has the CSkillInfo that points to it.
/// </summary>
class CSkillObjectBase() : CObject(EThingType.THINGCLASS_Skill, 0, null)
{
    public int m_skillId;
    public EThingType m_ownerType;
    public long m_ownerId;
    public int m_beginFrameIndex;
    public SkillObjectTimes Times;

    /// <summary>The view has been told that the object has appeared.</summary>
    protected bool m_isCreate;

    BattlePool<CSkillObjectBase> _pool = null!;
    int _holders;

    public bool IsOnMap { get; private set; }

    public static CSkillObjectBase Rent(BattlePool<CSkillObjectBase> pool, long uid, long? mapId)
    {
        var skillObject = pool.Rent();
        skillObject.Reuse(uid, mapId);
        skillObject._pool = pool;
        skillObject.m_isCreate = false;
        return skillObject;
    }

    public void Retain() => _holders++;

    public void Release()
    {
        _holders--;
        if (_holders > 0) return;
        LetGo();
        _pool.Return(this);
    }

    /// <summary>The speed is in whole logic units a second, and the index is that of the object's item in the view.</summary>
    public void Init(CViewObject view, SkillCsvInfo row, CCreature owner, Vector2d pos, Vector2d dir, int speed,
        SkillObjectTimes times, int index)
    {
        view.Retain();
        m_mtBase?.Release();
        m_mtBase = view;
        m_index = index;
        m_skillId = row.Id;
        Times = times;
        Map = owner.Map;
        m_ownerType = owner.GetClassId();
        m_ownerId = owner.GetId();
        m_curPos = pos;
        m_dirPos = dir;
        m_moveSpeed = FixedMath.Create(speed);
        m_beginFrameIndex = CurrentFrame;
        CreateData(owner, row);
    }

    /// <summary>Null once the caster has left the battle.</summary>
    public override CCreature? GetOwner() => CThingMgr.GetCreature(m_ownerType, m_ownerId, MapID);

    public override bool EnterFrame(int frameIndex) => !IsCanOver(frameIndex) && base.EnterFrame(frameIndex);

    public override void EnterScene(CMap map)
    {
        IsOnMap = true;
        Retain();
        base.EnterScene(map);
    }

    public override void LeaveScene(CMap map)
    {
        if (!IsOnMap) return;
        IsOnMap = false;
        base.LeaveScene(map);
        Release();
    }

    /// <summary>Shows a hit on a creature.</summary>
    public void BeHit(CCreature receiver) => m_mtBase?.DoCmd(ViewCommands.Hit(receiver));

    /// <summary>Shows a hit on the ground.</summary>
    public void BeHit(Vector2d pos) => m_mtBase?.DoCmd(ViewCommands.Hit(Map.ToWorldPos(pos) with { Y = 0 }));

    /// <summary>Whether the object's wait is over.</summary>
    public bool IsCanFly(int frameIndex) => Times.Begin <= 0 || Elapsed(frameIndex) > Times.Begin;

    /// <summary>Whether the live time has passed.</summary>
    protected bool IsCanOver(int frameIndex) => Elapsed(frameIndex) > Times.Live;

    protected bool IsFlightTimeOver(int frameIndex) => Times.End > 0 && Elapsed(frameIndex) > Times.Begin + Times.End;

    protected int Elapsed(int frameIndex) => EGameFSP.Elapsed(frameIndex, m_beginFrameIndex);

    /// <summary>True while the object waits. At the end of a wait it tells the view, once, that the object has appeared.</summary>
    protected bool Waits(int frameIndex)
    {
        if (!IsCanFly(frameIndex)) return true;
        if (Times.Begin > 0 && !m_isCreate) Appear();
        m_isCreate = true;
        return false;
    }

    protected virtual void Appear() => m_mtBase?.DoCmd(ViewCommands.DynamicEffect(create: true, m_index));

    /// <summary>The last step of Init. It must set every field of the subclass, because the object may come from the pool.</summary>
    protected virtual void CreateData(CCreature owner, SkillCsvInfo row) { }

    protected override void LetGo()
    {
        base.LetGo();
        m_mtBase?.Release();
        m_mtBase = null;
    }

    /// <summary>A bullet's hit on a creature.</summary>
    protected void Strike(CCreature owner, CCreature target)
    {
        Cast.Resume(owner, m_skillId, out var cast)?.ActivateOnceFly(this, cast, target);
        BeHit(target);
    }
}
