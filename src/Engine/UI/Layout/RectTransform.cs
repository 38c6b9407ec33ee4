using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI.Meshes;

namespace Engine.UI.Layout;

/// <summary>
/// The place of an object with a width and a height. Its edges hang on anchors, points of the parent's rectangle from
/// (0, 0), the lower left corner, to (1, 1); what changes there moves and stretches it at once, with all that hangs on it.
/// Its local origin is its pivot.
/// </summary>
public sealed class RectTransform : Transform
{
    Vector2 _anchorMin = new(0.5f), _anchorMax = new(0.5f), _pivot = new(0.5f);
    Vector2 _anchoredPosition, _sizeDelta = new(100);

    // What is on its object, for the walks through canvases.
    internal Canvas? Canvas { get; set; }
    internal CanvasGroup? Group { get; set; }
    internal RectMask? Mask { get; set; }
    internal Graphic? Graphic { get; set; }

    /// <summary>Whether CanvasTree has yet to walk this object and those below it.</summary>
    internal bool IsSubtreeDirty { get; set; }

    /// <summary>A new object with a rectangle.</summary>
    public static RectTransform Create(string name, Transform? parent = null) =>
        (RectTransform)new SceneObject(name, parent, false, new RectTransform()) { Layer = parent?.SceneObject.Layer ?? Layers.UI }.Transform;

    /// <summary>That of a component which can't do without.</summary>
    internal static RectTransform Of(Component part) => part.Transform as RectTransform
        ?? throw new InvalidOperationException($"'{part.SceneObject.Path}' has a {part.GetType().Name} but no rectangle: make it with RectTransform.Create, in a template with \"RectTransform\": {{}}");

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

    /// <summary>The point of the rectangle that lies at the object's position; (0, 0) is the lower left corner.</summary>
    [Setting]
    public Vector2 Pivot
    {
        get => _pivot;
        set => Change(ref _pivot, value);
    }

    /// <summary>From the anchors to the pivot.</summary>
    [Setting]
    public Vector2 AnchoredPosition
    {
        get => _anchoredPosition;
        set => Change(ref _anchoredPosition, value);
    }

    /// <summary>How much wider and higher it is than the space between its anchors.</summary>
    [Setting]
    public Vector2 SizeDelta
    {
        get => _sizeDelta;
        set => Change(ref _sizeDelta, value);
    }

    /// <summary>The same with its depth.</summary>
    public Vector3 AnchoredPosition3
    {
        get => new(_anchoredPosition, LocalPosition.Z);
        set
        {
            AnchoredPosition = new Vector2(value.X, value.Y);
            LocalPosition = LocalPosition with { Z = value.Z };
        }
    }

    /// <summary>From the lower left anchor to the lower left corner.</summary>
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

    /// <summary>From the upper right anchor to the upper right corner.</summary>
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

    /// <summary>In its own space.</summary>
    public Rect Rect { get; private set; } = new(-50, -50, 100, 100);

    /// <summary>Lower left, upper left, upper right, lower right.</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        var (rect, world) = (Rect, World);
        corners[0] = Vector3.Transform(new Vector3(rect.XMin, rect.YMin, 0), world);
        corners[1] = Vector3.Transform(new Vector3(rect.XMin, rect.YMax, 0), world);
        corners[2] = Vector3.Transform(new Vector3(rect.XMax, rect.YMax, 0), world);
        corners[3] = Vector3.Transform(new Vector3(rect.XMax, rect.YMin, 0), world);
    }

    /// <summary>
    /// The point of its plane that a camera shows at a place on the screen. Without a camera, the place itself is one in the
    /// world. False, and a point of (0, 0), if the camera looks past the plane.
    /// </summary>
    public bool TryGetLocalPoint(Vector2 screen, Camera? camera, out Vector2 point) =>
        TryHit(camera.IsAlive() ? camera.ScreenRay(screen) : new Ray(new Vector3(screen, -1), Vector3.UnitZ), out point, out _);

    /// <summary>Where a ray meets its plane, also before the ray's start; isBehind: it comes from where the rectangle shows its back.</summary>
    internal bool TryHit(in Ray ray, out Vector2 point, out bool isBehind)
    {
        var world = World;
        Vector3 right = new(world.M11, world.M12, world.M13), up = new(world.M21, world.M22, world.M23);
        var normal = Vector3.Cross(right, up);
        var slope = Vector3.Dot(ray.Direction, normal);
        (point, isBehind) = (default, slope < 0);
        if (MathF.Abs(slope) <= 1e-6f * normal.Length()) return false;          // edge on, or scaled to nothing
        var at = ray.At(Vector3.Dot(world.Translation - ray.Origin, normal) / slope) - world.Translation;
        point = new Vector2(Vector3.Dot(at, right) / right.LengthSquared(), Vector3.Dot(at, up) / up.LengthSquared());
        return true;
    }

    public bool Contains(Vector2 screen, Camera? camera) => TryGetLocalPoint(screen, camera, out var point) && Rect.Contains(point);

    void Change(ref Vector2 field, Vector2 value)
    {
        field = value;
        Arrange();
    }

    private protected override void OnEntered() => Arrange();

    private protected override void OnStale() => Graphic?.SetBatchDirty();

    private protected override void OnPlaced() => _anchoredPosition = new Vector2(LocalPosition.X, LocalPosition.Y) - AnchorPoint();

    /// <summary>Where the pivot lies while the anchored position is 0.</summary>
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
        using var parts = PooledList<UIPart>.Rent();            // some remove themselves when they are told
        SceneObject.GetAll(parts.Items);
        foreach (var part in parts.Items)
            if (part.IsOn) part.TellRectChanged();
    }
}
