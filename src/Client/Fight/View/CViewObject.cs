using System.Numerics;

namespace ZorvGame;

/// <summary>
/// A view that moves. The logic writes one movement record for each of its entities; an index without a record is ignored.
/// </summary>
class CViewObject(eMtType type = eMtType.None) : CViewBase(type)
{
    /// <summary>The share of a difference in height that an entity makes up for in a second.</summary>
    const float ClimbRate = 12;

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

    /// <summary>
    /// Moves an entity for one frame, and returns its new position. The logic moves only every 64 ms, so the entity runs on along the last
    /// direction while that keeps it near the logic's position. Further off it steers back, and beyond five logic frames' distance it
    /// jumps. The direction is level, so the ground's height is followed apart from it.
    /// </summary>
    public static Vector3 _UpdateMove(float time, float deltaTime, NewEntity? ent, MtBaseMoveInfo? info)
    {
        if (ent == null || info == null) return default;
        var frame = GameServerManager.Instance.Context.currentFrameIndex;
        var pos = ent.GetPos();
        pos.Y = float.Lerp(pos.Y, info.m_pos.Y, Math.Min(ClimbRate * deltaTime, 1));
        var step = info.m_speed * deltaTime;
        var predicted = pos + info.m_dir * step;
        var error = Vector3.Distance(predicted, info.m_pos);
        var frameDistance = info.m_speed * EGameFSP.clientFrameScTime;
        var blendRange = frameDistance * 5;
        if (error < frameDistance * info.RepairFramesMin) (pos, info.FrameBlockIndex) = (predicted, frame);
        else if (error < blendRange)
        {
            var haste = Math.Clamp(error / blendRange, 0.05f, 0.3f);
            var isAhead = Vector3.Dot(info.m_dir, predicted - info.m_pos) > 0.707f * error;          // within 45 degrees of the direction
            pos += Facing.Unit(info.m_pos + info.m_dir * blendRange - pos) * step * (isAhead ? 1 - haste : 1 + haste);
            info.FrameBlockIndex = frame;
        }
        else if (frame == info.FrameBlockIndex) return pos;
        else pos = info.m_pos;
        info.RepairFramesMin = 1;
        ent.SetPos(pos);
        return pos;
    }
}
