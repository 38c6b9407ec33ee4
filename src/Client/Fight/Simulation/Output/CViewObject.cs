using System.Numerics;

namespace ZorvGame;

/// <summary>
/// A view that moves. The logic writes one movement record for each of its entities; an index without a record is ignored.
/// </summary>
partial class CViewObject(eMtType type = eMtType.None) : CViewBase(type)
{
    public readonly List<MtBaseMoveInfo> m_listMoveInfo = [];

    /// <summary>The view shows the hero whom the player steers.</summary>
    public bool m_bMaster;

    public void AddMoveInfo(MtBaseMoveInfo info) => m_listMoveInfo.Add(info);

    /// <summary>Adds a fresh record, for one more bullet.</summary>
    public virtual void AddMoveInfo() => AddMoveInfo(new MtBaseMoveInfo());

    /// <summary>
    /// Adds a reference of the logic. Skill views count these to know when they are no longer needed; other views ignore them.
    /// </summary>
    public virtual void Retain() { }

    public virtual void Release() { }

    public MtBaseMoveInfo? GetMoveInfo(int index) => (uint)index < (uint)m_listMoveInfo.Count ? m_listMoveInfo[index] : null;

    public virtual void SetPos(Vector3 pos, int index = 0) => GetMoveInfo(index)?.m_pos = pos;

    public virtual Vector3 GetPos(int index = 0) => m_listMoveInfo[index].m_pos;

    public virtual void SetDir(Vector3 dir, int index = 0) => GetMoveInfo(index)?.m_dir = dir;

    public virtual Vector3 GetDir(int index = 0) => GetMoveInfo(index)?.m_dir ?? default;

    public virtual void SetSpeed(float speed, int index = 0, bool resetAni = false)
    {
        if (!m_Destory) GetMoveInfo(index)?.m_speed = speed;
    }

    public virtual float GetSpeed(int index = 0) => GetMoveInfo(index)?.m_speed ?? 0;

    public virtual void SetBarrier(bool isBarrier, int index = 0) => GetMoveInfo(index)?.m_isBarrier = isBarrier;

    public virtual void SetTeleport(bool isTeleport, int index = 0) => GetMoveInfo(index)?.m_teleport = isTeleport;
}
