using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI.Meshes;

namespace Engine.UI.Layout;

/// <summary>
/// A transform with a rectangle, whose pivot is the local origin. Its edges are tied to anchors: points of the parent's rectangle from
/// (0, 0), lower left, to (1, 1). When the parent's rectangle changes, this one and its children follow at once.
/// </summary>
public sealed class RectTransform : Transform
{
    Vector2 _anchorMin = new(0.5f), _anchorMax = new(0.5f), _pivot = new(0.5f);
    Vector2 _anchoredPosition, _sizeDelta = new(100);

    // The UI components on this object, cached for CanvasTree.
    internal Canvas? Canvas { get; set; }
    internal CanvasGroup? Group { get; set; }
    internal RectMask? Mask { get; set; }
    internal Graphic? Graphic { get; set; }

    /// <summary>Whether CanvasTree has yet to walk this object and those below it.</summary>
    internal bool IsSubtreeDirty { get; set; }

    /// <summary>Creates an object with a RectTransform.</summary>
    public static RectTransform Create(string name, Transform? parent = null)
    {
        var layer = parent?.SceneObject.Layer ?? Layers.UI;
        return (RectTransform)new SceneObject(name, parent, false, new RectTransform()) { Layer = layer }.Transform;
    }

    /// <summary>The RectTransform of a component that requires one. Throws if its object has none.</summary>
    internal static RectTransform Of(Component part) => part.Transform as RectTransform
        ?? throw new InvalidOperationException(
            $"'{part.SceneObject.Path}' has a {part.GetType().Name} but no rectangle: make it with RectTransform.Create, in a template "
                + $"with \"RectTransform\": {{}}");

    [Setting]
    public Vector2 AnchorMin
    {
        get => _anchorMin;
        set => Change(ref _anchorMin, value);
    }

    [Setting]
    public Vector2 AnchorMax
    {
        get => _anchorMax;
        set => Change(ref _anchorMax, value);
    }

    /// <summary>
    /// Ties all edges to one point at once. Set one by one, the two anchors would stretch the rectangle in between, and a text would fit
    /// itself to that.
    /// </summary>
    public void AnchorTo(Vector2 point)
    {
        _anchorMin = point;
        AnchorMax = point;
    }

    /// <summary>The point of the rectangle that lies at the object's position; (0, 0) is the lower left corner.</summary>
    [Setting]
    public Vector2 Pivot
    {
        get => _pivot;
        set => Change(ref _pivot, value);
    }

    /// <summary>The offset from the anchors to the pivot.</summary>
    [Setting]
    public Vector2 AnchoredPosition
    {
        get => _anchoredPosition;
        set => Change(ref _anchoredPosition, value);
    }

    /// <summary>The rectangle's size minus the distance between its anchors.</summary>
    [Setting]
    public Vector2 SizeDelta
    {
        get => _sizeDelta;
        set => Change(ref _sizeDelta, value);
    }

    /// <summary>AnchoredPosition with the local z.</summary>
    public Vector3 AnchoredPosition3
    {
        get => new(_anchoredPosition, LocalPosition.Z);
        set
        {
            AnchoredPosition = new Vector2(value.X, value.Y);
            LocalPosition = LocalPosition with { Z = value.Z };
        }
    }

    /// <summary>The offset from the lower left anchor to the lower left corner.</summary>
    public Vector2 OffsetMin
    {
        get => _anchoredPosition - _pivot * _sizeDelta;
        set
        {
            var change = value - OffsetMin;
            _sizeDelta -= change;
            AnchoredPosition += change * (Vector2.One - _pivot);
        }
    }

    /// <summary>The offset from the upper right anchor to the upper right corner.</summary>
    public Vector2 OffsetMax
    {
        get => _anchoredPosition + (Vector2.One - _pivot) * _sizeDelta;
        set
        {
            var change = value - OffsetMax;
            _sizeDelta += change;
            AnchoredPosition += change * _pivot;
        }
    }

    /// <summary>The rectangle in local space.</summary>
    public Rect Rect { get; private set; } = new(-50, -50, 100, 100);

    /// <summary>Writes the corners in world space: lower left, upper left, upper right, lower right.</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        var rect = Rect;
        var world = World;
        corners[0] = Vector3.Transform(new Vector3(rect.XMin, rect.YMin, 0), world);
        corners[1] = Vector3.Transform(new Vector3(rect.XMin, rect.YMax, 0), world);
        corners[2] = Vector3.Transform(new Vector3(rect.XMax, rect.YMax, 0), world);
        corners[3] = Vector3.Transform(new Vector3(rect.XMax, rect.YMin, 0), world);
    }

    /// <summary>
    /// Projects a screen point onto the rectangle's plane, in local space. Without a camera the point is taken as world x and y.
    /// Returns false and (0, 0) if the ray is parallel to the plane.
    /// </summary>
    public bool TryGetLocalPoint(Vector2 screen, Camera? camera, out Vector2 point) =>
        TryHit(camera.IsAlive() ? camera.ScreenRay(screen) : new Ray(new Vector3(screen, -1), Vector3.UnitZ), out point);

    /// <summary>Intersects a ray's line with the rectangle's plane, from either side, and even behind the ray's origin.</summary>
    internal bool TryHit(in Ray ray, out Vector2 point)
    {
        var world = World;
        Vector3 right = new(world.M11, world.M12, world.M13), up = new(world.M21, world.M22, world.M23);
        var normal = Vector3.Cross(right, up);
        var slope = Vector3.Dot(ray.Direction, normal);
        point = default;
        if (MathF.Abs(slope) <= 1e-6f * normal.Length()) return false;          // seen edge on, or scaled to zero
        var at = ray.At(Vector3.Dot(world.Translation - ray.Origin, normal) / slope) - world.Translation;
        point = new Vector2(Vector3.Dot(at, right) / right.LengthSquared(), Vector3.Dot(at, up) / up.LengthSquared());
        return true;
    }

    /// <summary>Converts a rectangle from this object's space into that of another, which must not be turned against it.</summary>
    public Rect InSpaceOf(Transform other, Rect rect)
    {
        Vector3 min = ToSpaceOf(other, new Vector3(rect.Min, 0)), max = ToSpaceOf(other, new Vector3(rect.Max, 0));
        return Rect.FromEdges(min.X, min.Y, max.X, max.Y);
    }

    void Change(ref Vector2 field, Vector2 value)
    {
        field = value;
        Arrange();
    }

    private protected override void OnEntered() => Arrange();

    private protected override void OnStale() => Graphic?.SetBatchDirty();

    private protected override void OnPlaced() => _anchoredPosition = new Vector2(LocalPosition.X, LocalPosition.Y) - AnchorPoint();

    /// <summary>The pivot's position in the parent's space when AnchoredPosition is zero.</summary>
    Vector2 AnchorPoint()
    {
        var parent = Parent is RectTransform above ? above.Rect : default;
        return parent.Min + parent.Size * (_anchorMin + (_anchorMax - _anchorMin) * _pivot);
    }

    void Arrange()
    {
        var place = new Vector3(AnchorPoint() + _anchoredPosition, LocalPosition.Z);
        if (place != LocalPosition) Place(place);
        var size = (Parent is RectTransform parent ? parent.Rect.Size : default) * (_anchorMax - _anchorMin) + _sizeDelta;
        var rect = new Rect(-_pivot.X * size.X, -_pivot.Y * size.Y, size.X, size.Y);
        if (rect == Rect) return;
        Rect = rect;
        for (var i = 0; i < ChildCount; i++)
            if (Child(i) is RectTransform child) child.Arrange();
        using var parts = PooledList<UIPart>.Rent();            // a copy, because callbacks may remove components
        SceneObject.GetAll(parts.Items);
        foreach (var part in parts.Items)
            if (part.IsAwake && part.Enabled && !part.IsDestroyed) part.TellRectChanged();
    }
}
