using System.Numerics;
using Client.Common;
using Engine;
using Engine.Drawing;
using Engine.Objects;

namespace Client.WorldMap.Marches;

/// <summary>
/// Small operations that the march scripts call in every frame. None allocates: a returned array is overwritten by the next call.
/// </summary>
static class WorldMarchRoadUtil
{
    static readonly float[] pos_array = new float[3], rot_array = new float[4];

    /// <summary>
    /// Puts an avatar at a distance from its parent, on the side that is away from the target on the screen, and turns a line towards it.
    /// </summary>
    public static void UpdateBattleAvatarPosition(
        Camera scene_camera,
        float center_pos_x, float center_pos_y, float center_pos_z,
        float target_pos_x, float target_pos_y, float target_pos_z,
        Transform avatar_trans, Transform line_trans, float view_line_length)
    {
        var centre = new Vector3(center_pos_x, center_pos_y, center_pos_z);
        var target = new Vector3(target_pos_x, target_pos_y, target_pos_z);
        var away = (scene_camera.WorldToScreen(centre) - scene_camera.WorldToScreen(target)) with { Z = 0 };
        var offset = away.NormalizedOrZero() * view_line_length;
        avatar_trans.LocalPosition = offset;
        line_trans.Position = (avatar_trans.Position + centre) / 2;
        var angle = offset.Angle(Vector3.UnitX);
        line_trans.LocalEuler = new Vector3(0, 0, (offset.Y < 0 ? 360 - angle : angle) + 180);
    }

    /// <summary>
    /// Steps a soldier towards its place around the centre. Returns true, and moves nothing, once it stands there and the army rests.
    /// A negative offset_vec_ratio, and a dis_scale_ratio that isn't positive, count as 1.
    /// </summary>
    public static bool UpdateSoldierPos(Vector3 layout_pos, Transform center_trans, Transform soldier_trans, bool IsMoving, float speed,
        float delta_time, float offset_vec_ratio, float dis_scale_ratio)
    {
        var position = soldier_trans.Position;
        var stride = speed * delta_time;
        if (NextPosition(layout_pos, center_trans, position, IsMoving, stride, offset_vec_ratio, dis_scale_ratio) is not { } next)
            return true;
        soldier_trans.Position = next;
        return false;
    }

    /// <summary>
    /// Like UpdateSoldierPos, for a soldier that may have no object. The references get its new world and local position.
    /// </summary>
    public static bool UpdateSoldierPosNew(
        float layout_pos_x, float layout_pos_y, float layout_pos_z, Transform center_trans,
        float soldier_pos_x, float soldier_pos_y, float soldier_pos_z,
        bool IsMoving, float speed, float delta_time, float offset_vec_ratio, float dis_scale_ratio, Transform? soldier_trans,
        ref float target_pos_x, ref float target_pos_y, ref float target_pos_z,
        ref float target_local_pos_x, ref float target_local_pos_y, ref float target_local_pos_z)
    {
        Vector3 offset = new(layout_pos_x, layout_pos_y, layout_pos_z), position = new(soldier_pos_x, soldier_pos_y, soldier_pos_z);
        if (NextPosition(offset, center_trans, position, IsMoving, speed * delta_time, offset_vec_ratio, dis_scale_ratio) is not { } next)
            return true;
        var local = Place(soldier_trans, next, isLocal: false);
        target_pos_x = next.X;
        target_pos_y = next.Y;
        target_pos_z = next.Z;
        target_local_pos_x = local.X;
        target_local_pos_y = local.Y;
        target_local_pos_z = local.Z;
        return false;
    }

    /// <summary>The rotation that looks from pos2 to pos1.</summary>
    public static Quaternion LookRotationBetween(Vector3 pos1, Vector3 pos2) => LookRotation(pos1 - pos2);

    public static Quaternion LookRotation(Vector3 pos) => Maths.LookRotation(pos, Vector3.UnitY);

    /// <summary>Gives each transform the root's screen point as its world position.</summary>
    public static void UpdateItem2ScreenPos(Transform[] trans_list, Camera scene_camera, Transform root)
    {
        var point = scene_camera.WorldToScreen(root.Position);
        foreach (var item in trans_list) item.Position = point;
    }

    public static Vector3 TransformLocal2WorldPos(Transform? trans, float x, float y, float z) =>
        trans != null ? trans.ToWorld(new Vector3(x, y, z)) : ReportMissing();

    public static Vector3 TransformWorld2LocalPos(Transform? trans, float x, float y, float z) =>
        trans != null ? trans.ToLocal(new Vector3(x, y, z)) : ReportMissing();

    /// <summary>Sets the local or the world position, and returns the other one.</summary>
    public static float[] SetTransPos(Transform? trans, float x, float y, float z, bool is_local_pos)
    {
        Place(trans, new Vector3(x, y, z), is_local_pos).CopyTo(pos_array);
        return pos_array;
    }

    public static void SetTransPosNew(Transform? trans, float x, float y, float z, bool is_local_pos, ref float pos_x, ref float pos_y,
        ref float pos_z)
    {
        var other = Place(trans, new Vector3(x, y, z), is_local_pos);
        pos_x = other.X;
        pos_y = other.Y;
        pos_z = other.Z;
    }

    /// <summary>Sets the local or the world rotation, and returns the other one.</summary>
    public static float[] SetTransRot(Transform? trans, float x, float y, float z, float w, bool is_local_rot)
    {
        var other = Quaternion.Identity;
        if (trans != null)
        {
            if (is_local_rot) trans.LocalRotation = new Quaternion(x, y, z, w);
            else trans.Rotation = new Quaternion(x, y, z, w);
            other = is_local_rot ? trans.Rotation : trans.LocalRotation;
        }
        other.AsVector4().CopyTo(rot_array);
        return rot_array;
    }

    /// <summary>Null for a soldier who has arrived.</summary>
    static Vector3? NextPosition(Vector3 offset, Transform centre, Vector3 position, bool isMoving, float stride, float offsetRatio,
        float distanceRatio)
    {
        var place = centre.Position + centre.DirectionToWorld(offset) * (offsetRatio >= 0 ? offsetRatio : 1);
        var scale = distanceRatio > 0 ? distanceRatio : 1;
        return !isMoving && SoldierStep.IsAt(position, place, scale) ? null : SoldierStep.Take(position, place, stride, scale);
    }

    /// <summary>Returns the position in the other space; zero without a transform.</summary>
    static Vector3 Place(Transform? trans, Vector3 position, bool isLocal)
    {
        if (trans == null) return Vector3.Zero;
        if (isLocal) trans.LocalPosition = position;
        else trans.Position = position;
        return isLocal ? trans.Position : trans.LocalPosition;
    }

    static Vector3 ReportMissing()
    {
        Log.Error("map", "WorldMarchUtil转换坐标错误!!!");
        return Vector3.One;
    }
}
