using System.Numerics;
using Client.Common;
using Client.UI.Framework;
using Client.UI.Kit;
using Engine;
using Engine.Drawing;
using Engine.Objects;
using Engine.Rays;
using Engine.UI.Layout;

namespace Client.UI.Facade;

// Placing an object of one camera where another camera shows something on the screen.
static partial class ZVUINew
{
    /// <summary>Moves src_trans to where it covers dest_trans on the screen, and returns its new world position.</summary>
    public static Vector3 SetEqualScreenPosition(Camera? dest_camera, Transform? dest_trans, Camera? src_camera, Transform? src_trans)
    {
        if (dest_camera == null || dest_trans == null || src_camera == null || src_trans == null) return Vector3.Zero;
        var point = dest_camera.WorldToScreen(dest_trans.Position);
        if (IsWindowToScene(dest_camera, src_camera)) point.Z = src_camera.WorldToScreen(src_trans.Position).Z;
        var position = src_camera.ScreenToWorld(point);
        src_trans.Position = position;
        return position;
    }

    /// <summary>
    /// Centres src_trans on the screen area of dest_trans, shifted by src_center. Returns that area in the space of src_trans's parent.
    /// </summary>
    public static Bounds SetEqualScreenView(
        Camera? dest_camera, Transform? dest_trans, Camera? src_camera, Transform? src_trans, Vector2 src_center, out float bounds_size_x,
        out float bounds_size_y)
    {
        bounds_size_x = 0;
        bounds_size_y = 0;
        if (dest_camera == null || dest_trans == null || src_camera == null || src_trans == null) return default;
        var (min, max) = ScreenBox(dest_camera, dest_trans);
        var keepsDistance = IsWindowToScene(dest_camera, src_camera);
        if (keepsDistance) min.Z = max.Z = src_camera.WorldToScreen(src_trans.Position).Z;
        var first = ToParentSpace(min);
        var second = ToParentSpace(max);
        var centre = (first + second) / 2;
        if (!keepsDistance) centre.Z = src_trans.LocalPosition.Z;
        src_trans.LocalPosition = centre + new Vector3(src_center, 0);
        bounds_size_x = Math.Abs(second.X - first.X);
        bounds_size_y = Math.Abs(second.Y - first.Y);
        return new Bounds(centre, new Vector3(bounds_size_x, bounds_size_y, centre.Z) / 2);

        Vector3 ToParentSpace(Vector3 screen) =>
            src_trans.Parent?.ToLocal(src_camera.ScreenToWorld(screen)) ?? src_camera.ScreenToWorld(screen);
    }

    /// <summary>
    /// Whether a place in a window is taken over to a perspective scene. A window's depth means nothing there, and would put things inside
    /// the scene's camera. So they keep the distance that they have from it.
    /// </summary>
    static bool IsWindowToScene(Camera place, Camera scene) => place == ZVUIManager.uiCamera && !scene.Orthographic;

    /// <summary>Puts a UI object over a scene object, at this z in the world.</summary>
    public static void UIFollowTarget(Transform? ui_trans, Transform? target_trans, float z, Camera? ui_camera, Camera? scene_camera)
    {
        if (ui_trans != null && target_trans != null && ui_camera != null && scene_camera != null)
            ui_trans.Position = ui_camera.ScreenToWorld(scene_camera.WorldToScreen(target_trans.Position)) with { Z = z };
    }

    public static void UIFollowTarget(Transform? ui_trans, Transform? target_trans, Transform? z_trans, Camera? ui_camera,
        Camera? scene_camera)
    {
        if (z_trans != null) UIFollowTarget(ui_trans, target_trans, z_trans.Position.Z, ui_camera, scene_camera);
    }

    /// <summary>
    /// Puts several UI objects over one scene object, each with its offset in pixels. The two follow roots take that object's position.
    /// </summary>
    public static void UpdateObjectsScreenPos(
        Transform?[] trans_list, Vector3[] offsets, Transform? root, Camera scene_camera, Camera ui_camera, Transform? ui_follow_root,
        Transform? panel_follow_root = null)
    {
        if (root == null || ui_follow_root == null) return;
        var position = root.Position;
        var screen = scene_camera.WorldToScreen(position);
        for (var i = 0; i < trans_list.Length; i++)
            GetTrans(trans_list[i])?.Position = ui_camera.ScreenToWorld(screen + offsets[i]) with { Z = 0 };
        ui_follow_root.Position = position;
        GetTrans(panel_follow_root)?.Position = position;
    }

    /// <summary>
    /// Puts a marker a little off the centre, on the side away from the target, and stretches a line to it. The line's parent must stand at
    /// the centre's place in the UI.
    /// </summary>
    public static void UpdateBattleAvatarPosition(
        Transform? center_trans, Vector3 target_pos, Transform? avatar_trans, Transform? line_trans, Camera scene_camera, Camera ui_camera)
    {
        const float markerDistance = 0.1f;
        const int lineThickness = 4;
        if (center_trans == null || avatar_trans == null || line_trans == null) return;
        var centre = center_trans.Position;
        var away = (centre - target_pos).NormalizedOrZero();
        var marker = ui_camera.ScreenToWorld(scene_camera.WorldToScreen(centre + markerDistance * away)) with { Z = 0 };
        var start = ui_camera.ScreenToWorld(scene_camera.WorldToScreen(centre)) with { Z = 0 };
        avatar_trans.Position = marker;
        line_trans.Position = (marker + start) / 2;

        var half = line_trans.LocalPosition;
        var angle = half.Length() < 1e-15f ? 0 : float.RadiansToDegrees(MathF.Acos(Math.Clamp(half.X / half.Length(), -1, 1)));
        line_trans.Euler = new Vector3(0, 0, half.Y < 0 ? 360 - angle : angle);
        SetWidgetSize((int)(2 * half.Length()), lineThickness, line_trans);
    }

    /// <summary>The least and the greatest screen point of a rectangle, of the older kit's widgets, or else of a collider.</summary>
    static (Vector3 Min, Vector3 Max) ScreenBox(Camera camera, Transform trans)
    {
        var flat = trans is RectTransform ? ZVUIUtils.CalculateAbsoluteBounds(trans) : KitBounds(trans);
        var collider = FindBelow<BoxCollider>(trans) ?? FindBelow<CapsuleCollider>(trans) ?? (Collider?)FindBelow<MeshCollider>(trans);
        var box = flat ?? new Bounds(trans.Position, collider?.Bounds.Extents ?? Vector3.Zero);
        if (flat != null || camera.Orthographic) return (camera.WorldToScreen(box.Min), camera.WorldToScreen(box.Max));

        var seen = new Bounds(camera.WorldToScreen(box.Center), new Vector3(0.5f));
        for (var corner = 0; corner < 8; corner++)
            seen = seen.Including(camera.WorldToScreen(box.Min + box.Size * new Vector3(corner & 1, corner >> 1 & 1, corner >> 2)));
        return (seen.Min, seen.Max);
    }

    /// <summary>Like other bounds, these count what is in a hidden window.</summary>
    static Bounds? KitBounds(Transform trans)
    {
        Bounds? all = null;
        foreach (var widget in new Each<IKitWidget>(trans, Reach.Active))
        {
            var one = ZVUIUtils.CalculateAbsoluteBounds(widget.RectTransform);
            all = all?.Including(one) ?? one;
        }
        return all;
    }
}
