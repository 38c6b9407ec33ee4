using System.Numerics;

namespace ZorvGame;

/// <summary>How an entity follows the movement record that the logic writes for it.</summary>
partial class CViewObject
{
    /// <summary>The share of a difference in height that an entity makes up for in a second.</summary>
    const float ClimbRate = 12;

    /// <summary>
    /// Moves an entity for one frame, and returns its new position. The logic moves only every 64 ms, so the entity runs on along the last
    /// direction while that keeps it near the logic's position. Further off it steers back, and beyond five logic frames' distance it
    /// jumps. The direction is level, so the ground's height is followed apart from it. While the battle is paused, the entity stands.
    /// </summary>
    public static Vector3 _UpdateMove(float time, float deltaTime, NewEntity? ent, MtBaseMoveInfo? info)
    {
        if (ent == null || info == null) return default;
        var battle = GameServerManager.Instance;
        var frame = battle.Context.currentFrameIndex;
        var pos = ent.GetPos();
        if (battle.IsPause()) return pos;
        pos.Y = float.Lerp(pos.Y, info.m_pos.Y, Math.Min(ClimbRate * deltaTime, 1));
        var step = info.m_speed * deltaTime;
        var predicted = pos + info.m_dir * step;
        var error = Vector3.Distance(predicted, info.m_pos);
        var frameDistance = info.m_speed * EGameFSP.clientFrameScTime;
        var blendRange = frameDistance * 5;
        if (error < frameDistance * info.RepairFramesMin)
        {
            pos = predicted;
            info.FrameBlockIndex = frame;
        }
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
