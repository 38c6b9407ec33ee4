using System.Numerics;

namespace ZorvGame;

/// <summary>A thing with a place on the map. Positions and lengths are fixed-point logic units, two to a world unit.</summary>
abstract partial class CObject(EThingType kind, long uid, long? mapId) : CThing(kind, uid)
{
    CMap? _map;

    /// <summary>The uid of the object's map; null for the main battle.</summary>
    public long? MapID = mapId;
    public Vector2d m_curPos;

    /// <summary>The facing, a unit vector.</summary>
    public Vector2d m_dirPos;

    /// <summary>The last world position that the view was given.</summary>
    public Vector3 m_newPos;

    /// <summary>Null until the object enters a map.</summary>
    public CViewObject? m_mtBase;

    /// <summary>Which of the view's movement records is this object's: several bullets can share one view.</summary>
    public int m_index;

    /// <summary>The frame of the object's last step.</summary>
    public int m_curFrameIndex;

    /// <summary>The area in which the controlled hero stands, or -1; 0 for all other objects.</summary>
    public int m_AreaId;

    /// <summary>Half the size of the object's rectangle, across its facing.</summary>
    public long m_len;

    /// <summary>Half the size of the object's rectangle, along its facing.</summary>
    public long m_width;

    /// <summary>Unless zero, the rectangle faces this way instead of the object's.</summary>
    public Vector2d m_dirBarrierPos;

    // The rectangle's corners: front left, back left, front right, back right.
    public Vector2d m_pos1, m_pos2, m_pos3, m_pos4;

    /// <summary>The object's entry in the list of its zone. Only CZone changes it.</summary>
    internal CZone.Link ZoneLink;

    int m_zoneId;

    /// <summary>The map that the object has entered or is about to enter. Every battle has one before it has objects.</summary>
    public CMap Map
    {
        get => _map ??= CMapMgr.Get(MapID)!;
        set => _map = value;
    }

    /// <summary>The frame that the object's battle is in.</summary>
    public int CurrentFrame => Map.ServerManager.Context.currentFrameIndex;

    public Vector2d GetPos() => m_curPos;

    public Vector2d GetDir() => m_dirPos;

    /// <summary>In logic units.</summary>
    public float DistanceTo(CObject other) => FixedMath.ToFloat(Vector2d.Distance(m_curPos, other.m_curPos));

    /// <summary>The zone that lists the object; 0 or less for none.</summary>
    public int GetZoneId() => m_zoneId;

    /// <summary>The handle of the object's model, for commands to other views; 0 without one.</summary>
    public int GetHId() => m_mtBase == null ? 0 : BattleOutput.Views.GetHId(m_mtBase, m_index);

    /// <summary>The creature on whose behalf the object acts.</summary>
    public virtual CCreature? GetOwner() => null;

    public virtual bool IsDie() => false;

    /// <summary>One logic frame. False makes the map remove the object.</summary>
    public virtual bool EnterFrame(int frameIndex)
    {
        m_curFrameIndex = frameIndex;
        EnterFrameMove();
        return true;
    }

    /// <summary>Makes the view, just before the object enters its map. False keeps the object off the map.</summary>
    public virtual bool CreateRenderInterface() => true;

    public virtual void EnterScene(CMap map)
    {
        CThingMgr.AddThing(GetClassId(), m_uId, this, map.MapId);
        UpdateZone();
        CheckArea();
    }

    public virtual void LeaveScene(CMap map)
    {
        if (IsBarrierSkill()) map.SetPropBarrier(this, false);
        ZoneLink.Zone?.OnObjectLeave(this);
        m_zoneId = 0;

        // This comes last, because the registry destroys the object and may hand it to a pool.
        CThingMgr.RemoveThing(GetClassId(), m_uId, map.MapId);
    }

    /// <summary>Ends the view; of a view that several bullets share, only this object's part.</summary>
    public override void Destory() =>
        m_mtBase?.DoCmd(m_mtBase.m_mtType == eMtType.MtSkill_MultiBullet
            ? ViewCommands.DynamicEffect(create: false, m_index)
            : CmdFspMtBaseDestory.Shared);

    /// <summary>Called after each change of position.</summary>
    public virtual void CheckArea() { }

    /// <summary>Computes the rectangle at the present position. It doesn't follow later moves.</summary>
    public void CalcBarrier()
    {
        var facing = m_dirBarrierPos != Vector2d.zero ? m_dirBarrierPos : m_dirPos;
        Vector2d left = new Vector2d(-facing.y, facing.x) * m_len, ahead = facing * m_width;
        m_pos1 = m_curPos + left + ahead;
        m_pos2 = m_curPos + left - ahead;
        m_pos3 = m_curPos - left + ahead;
        m_pos4 = m_curPos - left - ahead;
    }

    public bool IsContain(Vector2d pos) => new Strip(m_pos1, m_pos2, m_pos3, m_pos4).Contains(pos);

    /// <summary>Whether the step from pos by dir crosses an edge of the rectangle.</summary>
    public bool IsCollision(Vector2d pos, Vector2d dir, out Vector2d edge) =>
        CAlgoFP.isCollision(m_pos1, m_pos2, m_pos4, m_pos3, pos, dir, out edge);

    /// <summary>
    /// Lists the object in the zone of its position. An object in zone 0, the corner at the origin, is not listed, so scans miss it.
    /// </summary>
    public void UpdateZone()
    {
        var zoneId = CMap.CalcZoneId(m_curPos);
        if (zoneId == m_zoneId) return;
        ZoneLink.Zone?.OnObjectLeave(this);
        m_zoneId = zoneId;
        if (zoneId > 0) Map.GetZone(zoneId)?.OnObjectEnter(this);
    }

    /// <summary>Gives an object from a pool a new identity, and makes it stand still. It has left its map and its zone.</summary>
    protected void Reuse(long uid, long? mapId)
    {
        m_uId = uid;
        MapID = mapId;
        m_movedirPos = Vector2d.zero;
        m_moveTarget = Vector2d.zero;
        m_lastDirPos = Vector2d.zero;
        m_pos1 = Vector2d.zero;
        m_pos2 = Vector2d.zero;
        m_pos3 = Vector2d.zero;
        m_pos4 = Vector2d.zero;
        m_beginMove = false;
        m_isBarrier = false;
        m_reachPos = false;
        m_curFrameIndex = 0;
        m_moveSkillId = 0;
        m_from = 0;
        m_moveGap = 0;
        m_newPos = default;
    }

    /// <summary>Drops what the object refers to, before it returns to a pool.</summary>
    protected virtual void LetGo()
    {
        _map = null;
        m_moveCallBack = null;
    }
}
