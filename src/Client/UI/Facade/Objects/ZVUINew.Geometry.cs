/*
 * Reads and changes the places, sizes, bounds and layout of UI objects, which callers name by a
 * transform and often a path below it. Each method resolves its target anew and keeps nothing
 * between calls. Where a setter assigns through `?.`, a target that is not found is passed over
 * silently; the methods built on GetTransOrLog or IsRectOrLog are meant to report it. WholeBounds
 * measures a target with its children, both for the relative bounds and for ForceSetRectSize,
 * which uses it to fill in a side given as 0.
 */
using System.Numerics;
using Client.Common;
using Client.Diagnostics;
using Client.UI.Framework;
using Client.UI.Widgets.Layout;
using Engine;
using Engine.Devices;
using Engine.Drawing;
using Engine.Objects;
using Engine.Rays;
using Engine.UI.Layout;

namespace Client.UI.Facade;

// Places, sizes, bounds and layout.
static partial class ZVUINew
{
    /// <summary>
    /// The cast keeps the division from being a whole-number one. 2048 x 1536 gives 1.33 and counts
    /// as a pad, 1920 x 1080 gives 1.78 and does not. A portrait screen falls below 1.6 as well.
    /// </summary>
    public static bool IsPad() => (float)Screen.Width / Screen.Height < 1.6f;

    public static Vector2 GetUIRootSize() => ZVUIUtils.GetVisibleRect();

    public static float GetUIRootScale() => ZVUIManager.UIScale;

    public static Camera? GetUICamera() => ZVUIManager.uiCamera;

    /// <summary>Sets the local position.</summary>
    public static void SetTransPos(float x, float y, float z, Transform? trans, string? path = null) =>
        GetTarget(trans, path)?.LocalPosition = new Vector3(x, y, z);

    /// <summary>
    /// Takes world coordinates, so the parent's place, rotation and scale do not shift the result
    /// as they do in SetTransPos.
    /// </summary>
    public static void SetTransWorldPos(float x, float y, float z, Transform? trans, string? path = null) =>
        GetTarget(trans, path)?.Position = new Vector3(x, y, z);

    /// <summary>Sets the rotation in the world, in degrees.</summary>
    public static void SetTransAngles(float x, float y, float z, Transform? trans, string? path = null) =>
        GetTarget(trans, path)?.Euler = new Vector3(x, y, z);

    /// <summary>
    /// Adds to the present place, so calls accumulate: from x = 10, an offset of 5 applied twice
    /// ends at 20.
    /// </summary>
    public static void SetTransLocalPosOffset(float x, float y, float z, Transform? trans, string? path = null) =>
        GetTarget(trans, path)?.LocalPosition += new Vector3(x, y, z);

    /// <summary>
    /// GetTargetOfBase has already followed the path, so the result is handed on without one;
    /// passing the path again would search below the target.
    /// </summary>
    public static void SetLocalPosition(float x, float y, float z, Transform? trans, string? path = null) =>
        SetTransPos(x, y, z, GetTargetOfBase(trans, path));

    public static void SetPosition(float x, float y, float z, Transform? trans, string? path = null) =>
        SetTransWorldPos(x, y, z, GetTargetOfBase(trans, path));

    public static void SetLocalScale(float x, float y, float z, Transform? trans, string? path = null) =>
        GetTargetOfBase(trans, path)?.LocalScale = new Vector3(x, y, z);

    /// <summary>
    /// Compares local positions as they are, so the result is a real distance only for transforms
    /// with the same parent. If either is missing it is 0, just as for equal places.
    /// </summary>
    public static float LocalPositionDistance(Transform? transform1, Transform? transform2) =>
        MathF.Sqrt(LocalPositionDistanceSqr(transform1, transform2));

    /// <summary>
    /// Spares the square root, so compare it with a squared range: places 3 and 4 apart on two axes
    /// give 25, which is within a range of 5.
    /// </summary>
    public static float LocalPositionDistanceSqr(Transform? transform1, Transform? transform2) =>
        transform1 == null || transform2 == null ? 0 : Vector3.DistanceSquared(transform1.LocalPosition, transform2.LocalPosition);

    public static float WorldPositionDistance(Transform? transform1, Transform? transform2) =>
        MathF.Sqrt(WorldPositionDistanceSqr(transform1, transform2));

    /// <summary>
    /// A missing transform gives 0, which a range check takes for "very near"; callers that care
    /// must test for null first.
    /// </summary>
    public static float WorldPositionDistanceSqr(Transform? transform1, Transform? transform2) =>
        transform1 == null || transform2 == null ? 0 : Vector3.DistanceSquared(transform1.Position, transform2.Position);

    public static Vector2 GetRectTransformSize(Transform? trans, string? path = null) => ZVUIUtils.GetSize(GetRectTrans(trans, path));

    public static Vector2 GetRenderContainerSize(Transform? trans, string? path = null) => GetRectTransformSize(trans, path);

    public static Vector2 GetWidgetSize(Transform? trans, string? path = null) => GetRectTransformSize(trans, path);

    /// <summary>
    /// Writes through SetImgSize, whereas GetWidgetSize reads the rectangle of the RectTransform.
    /// </summary>
    public static void SetWidgetSize(float width, float height, Transform? trans, string? path = null) =>
        SetImgSize(width, height, trans, path);

    /// <summary>Sets the size delta, which is the size only where the anchors coincide.</summary>
    public static void SetRectTransformSize(float width, float height, Transform? trans, string? path = null) =>
        GetRectTrans(trans, path)?.SizeDelta = new Vector2(width, height);

    /// <summary>Resizes around the pivot. For a width or height of 0, that of the target with all its children is taken.</summary>
    public static void ForceSetRectSize(Transform? trans, string? path, float width, float height)
    {
        if (GetRectTrans(trans, path) is not { } rect) return;
        // Measured only if a side is 0, and before the resize, which could change the result. With
        // contents of 300 x 120, a call with width 0 and height 50 gives 300 x 50.
        var whole = width == 0 || height == 0 ? WholeBounds(rect).Size : default;
        ZVUIUtils.SetSize(rect, new Vector2(width == 0 ? whole.X : width, height == 0 ? whole.Y : height));
    }

    public static void ForceSetRenderContainer(Transform? trans, string? path, float width, float height) =>
        ForceSetRectSize(trans, path, width, height);

    /// <summary>Fractions are cut. -1 keeps that axis.</summary>
    public static void SetSpriteRendererSize(float width, float height, Transform? trans, string? path = null)
    {
        if (Find<SpriteRenderer>(trans, path) is not { } sprite) return;
        var size = Whole(width, height);
        // The test for -1 comes after the cut, so -1.5 also keeps its axis, while -0.5 sets 0. A
        // call with 100.9 and -1 sets the width to 100 and leaves the height.
        sprite.Size = new Vector2(size.X == -1 ? sprite.Size.X : size.X, size.Y == -1 ? sprite.Size.Y : size.Y);
    }

    /// <summary>
    /// Reaches bodies on inactive objects too, so they already have the setting when they are
    /// switched on.
    /// </summary>
    public static void SetAllRigidbodyIsKinematic(bool isKinematic, Transform? trans, string? path = null)
    {
        foreach (var body in Each<RigidBody>(trans, path, Reach.All)) body.IsKinematic = isKinematic;
    }

    /// <summary>A box of the rectangle's size around its local position.</summary>
    public static Bounds CalculateBounds(RectTransform? rectTransform) =>
        rectTransform == null ? default : new Bounds(rectTransform.LocalPosition, new Vector3(rectTransform.Rect.Size / 2, 0));

    /// <summary>
    /// Without a RectTransform this logs an error and returns default bounds, which a caller cannot
    /// tell from an empty box at the origin.
    /// </summary>
    public static Bounds CalculateRelativeWidgetBounds(Transform? trans) =>
        IsRectOrLog(trans, nameof(CalculateRelativeWidgetBounds)) ? WholeBounds(trans) : default;

    public static Bounds CalculateAbsoluteWidgetBounds(Transform? trans) =>
        IsRectOrLog(trans, nameof(CalculateAbsoluteWidgetBounds)) ? ZVUIUtils.CalculateAbsoluteBounds(trans) : default;

    /// <summary>Anchors the target by the names of a HorizontalAlignMode and a VerticalAlignMode, without moving it.</summary>
    public static void SetAlign(string? horizontalAlign, string? verticalAlign, bool setPivot, Transform? trans, string? path = null)
    {
        if (GetTransOrLog(trans, path) is not { } target) return;
        // Both names must be valid before anything is changed; one bad name leaves the target as
        // it was and logs its name.
        if (TryParse(horizontalAlign, out HorizontalAlignMode horizontal) && TryParse(verticalAlign, out VerticalAlignMode vertical))
            ZVUIUtils.SetAlign(target as RectTransform, horizontal, vertical, setPivot);
        else Debuger.LogError("SetAlign: align invalid, trans = " + target.Name);

        // Enum.TryParse also accepts numbers, even those that match no member, so IsDefined has to
        // reject them. Names are case-sensitive, and null fails.
        static bool TryParse<T>(string? name, out T mode) where T : struct, Enum => Enum.TryParse(name, out mode) && Enum.IsDefined(mode);
    }

    /// <summary>
    /// Only stores the margin. No layout pass is started here; UpdateView or UpdateViewSelf does
    /// that.
    /// </summary>
    public static void ForceSetRenderContainerMargin(Transform? trans, string? path, float marginx, float marginy) =>
        Find<ZVUILayout>(trans, path)?.margin = new Vector2(marginx, marginy);

    /// <summary>The layout's margin in canvas units, also where it is given in per cent.</summary>
    public static Vector2 GetRenderContainerMargin(Transform? trans, string? path = null)
    {
        if (Find<ZVUILayout>(trans, path) is not { } layout) return Vector2.Zero;
        // A percentage needs the parent's size. Without a RectTransform as parent there is none,
        // so the stored margin is returned unconverted.
        if (layout.Transform.Parent is not RectTransform { Rect: var parent }) return layout.margin;
        return layout.GetRealMargin(parent.Width, parent.Height);
    }

    /// <summary>Lays out the whole tree below trans.</summary>
    public static void UpdateView(Transform? trans) => ZVUILayout.UpdateView(GetRectTrans(trans));

    /// <summary>Lays out the target's own children only.</summary>
    public static void UpdateViewSelf(Transform? trans, string? path = null) =>
        GetTransOrLog(trans, path)?.Get<ZVUILayout>()?.LayoutView(null);

    /// <summary>
    /// Removes the component instead of switching it off, so it cannot simply be enabled again, and
    /// a later UpdateViewSelf finds no layout to run.
    /// </summary>
    public static void DisableLayout(Transform? trans, string? path = null) => GetTransOrLog(trans, path)?.Get<ZVUILayout>()?.DestroyNow();

    /// <summary>
    /// Only raises the flag on the RenderContainer; nothing is laid out during this call.
    /// </summary>
    public static void SetDirty(Transform? trans, string? path = null) => Find<RenderContainer>(trans, path)?.m_is_dirty = true;

    /// <summary>
    /// Cuts the fractions of lengths that are set in whole units. Scripts compute them from others, which seldom come out whole.
    /// </summary>
    static Vector2 Whole(float x, float y) => Vector2.Truncate(new Vector2(x, y));

    /// <summary>
    /// Inactive children count, so a hidden child still widens the box, and the target's own
    /// rectangle is not left out.
    /// </summary>
    static Bounds WholeBounds(Transform? trans) =>
        ZVUIUtils.CalculateRelativeBounds(trans, trans, considerInactive: true, includeChild: true, excludeParent: false);

    /// <summary>
    /// Callers pass their own name, so the log shows which public method was refused. A missing
    /// transform and one that is no RectTransform give the same message.
    /// </summary>
    static bool IsRectOrLog(Transform? trans, string operation)
    {
        if (GetRectTrans(trans) != null) return true;
        Debuger.LogError(operation + " error! no RectTransform");
        return false;
    }
}
