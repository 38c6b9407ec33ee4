using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Engine.UI.Texts;

namespace Engine.UI;

/// <summary>
/// Shows the graphics below it in the order of the tree, later ones on top. A canvas below another one is drawn at its
/// place there, or has an order of its own. It is seen only while its own object and those of all canvases above it lie
/// on a layer that the camera draws; the layers of single graphics don't count.
/// </summary>
public sealed class Canvas : Drawable
{
    readonly List<(Graphic? Graphic, Canvas? Canvas)> _items = [];
    float _scaleFactor = 1;

    /// <summary>
    /// For a canvas that has none above it: the camera that draws it, whose picture it then fills. Without one it stays as it
    /// is, and every camera draws it.
    /// </summary>
    [Setting]
    public Camera? Camera
    {
        get;
        set
        {
            field = value;
            Fit();
        }
    }

    /// <summary>Whether its sorting layer and order count although it lies below another canvas.</summary>
    [Setting] public bool OverrideSorting { get; set; }

    public RectTransform RectTransform => RectTransform.Of(this);

    /// <summary>Pixels for each unit.</summary>
    public float ScaleFactor => Root._scaleFactor;

    public Canvas Root => Above(Transform.Parent)?.Root ?? this;

    /// <summary>The nearest one above, as CanvasTree last found it.</summary>
    internal Canvas? Parent { get; set; }

    /// <summary>The graphics that pointers hit, lowest first.</summary>
    internal List<Graphic> Targets { get; } = [];

    /// <summary>The one in whose place in the order it is drawn.</summary>
    internal Canvas Sorted => Parent is null || OverrideSorting ? this : Parent.Sorted;

    /// <summary>The nearest canvas on this object or above it.</summary>
    public static Canvas? Above(Transform? at)
    {
        for (; at is not null; at = at.Parent)
            if (at is RectTransform { Canvas: { } canvas }) return canvas;
        return null;
    }

    /// <summary>Brings all layouts, texts and meshes up to date, which else happens at the end of the frame.</summary>
    public static void ForceUpdate() => CanvasPass.Run();

    /// <summary>Takes its size from the camera's picture.</summary>
    internal void Fit()
    {
        if (!IsOn || !Camera.IsAlive() || Above(Transform.Parent) is not null) return;
        var picture = Camera.PictureSize * Camera.Viewport.Size;
        var factor = Get<CanvasScaler>() is { IsOn: true } scaler ? scaler.FactorFor(picture) : 1;
        var size = picture / factor;
        RectTransform.SizeDelta = size;
        RectTransform.LocalScale = new Vector3(Camera.Size * 2 / size.Y);
        if (factor == _scaleFactor) return;
        _scaleFactor = factor;
        using var graphics = PooledList<Graphic>.Rent();
        SceneObject.GetAllBelow(graphics.Items);
        foreach (var graphic in graphics.Items) graphic.SetAllDirty();
    }

    protected override void Awake() => RectTransform.Canvas = this;

    protected override void OnDestroy()
    {
        if (Transform is Layout.RectTransform rect && ReferenceEquals(rect.Canvas, this)) rect.Canvas = null;      // not one that took its place
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (Transform is not Layout.RectTransform) return;          // the log has it
        CanvasTree.Add(this);
        Fit();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        CanvasTree.Remove(this);
    }

    /// <summary>The same place, moved so that its origin lies on a pixel's corner.</summary>
    internal Matrix4x4 OnWholePixel(Matrix4x4 place)
    {
        if (Root.Camera is not { IsDestroyed: false, Orthographic: true } camera) return place;
        var pixel = camera.PictureSize.Y * camera.Viewport.Height / (camera.Size * 2);
        // The picture's middle lies between two pixels, or on one.
        var odd = new Vector2((int)camera.PictureSize.X % 2, (int)camera.PictureSize.Y % 2) / 2;
        var middle = new Vector2(camera.Transform.Position.X, camera.Transform.Position.Y);
        var from = (new Vector2(place.M41, place.M42) - middle) * pixel + odd;
        var to = new Vector2(MathF.Floor(from.X + 0.5f), MathF.Floor(from.Y + 0.5f));
        (place.M41, place.M42) = (place.M41 + (to.X - from.X) / pixel, place.M42 + (to.Y - from.Y) / pixel);
        return place;
    }

    // ---- filled by CanvasTree

    internal void Clear()
    {
        _items.Clear();
        Targets.Clear();
    }

    internal void Add(Graphic graphic) => _items.Add((graphic, null));

    internal void Add(Canvas canvas) => _items.Add((null, canvas));

    internal void AddTarget(Graphic graphic) => Targets.Add(graphic);

    internal void RenewTexts()
    {
        foreach (var (graphic, _) in _items)
            if (graphic is Text { IsStale: true }) graphic.Renew();
    }

    /// <summary>Tells graphics below masks what is left of them, as far as that changed.</summary>
    internal void TellClips()
    {
        for (var i = 0; i < _items.Count; i++)
        {
            if (_items[i].Graphic is not { } graphic) continue;
            var clip = (graphic.Mask, graphic.Mask?.Version ?? 0);
            if (clip == graphic.SeenClip) continue;
            graphic.SeenClip = clip;
            try
            {
                graphic.SetClipRect(graphic.Mask?.CanvasRect ?? default, graphic.Mask is not null);
            }
            catch (Exception e)
            {
                graphic.LogFailure("SetClipRect", e);
            }
        }
    }

    // ---- drawing

    /// <summary>Before all renderers of the same order.</summary>
    internal override (int Queue, int Material) SortingKeyOf(int part) => (0, 0);

    internal override Vector3 SortingPoint => Transform.Position;

    internal override bool IsSeenBy(Camera camera) => ReferenceEquals(Sorted, this) && IsShownBy(camera);

    /// <summary>Whether the camera shows it, by itself or as a part of another one.</summary>
    internal bool IsShownBy(Camera camera) =>
        (camera.CullingMask & 1 << SceneObject.Layer) != 0 && (Parent?.IsShownBy(camera) ?? (!Camera.IsAlive() || Camera == camera));

    internal override void Paint(Painter painter, int part) => Paint(painter);

    void Paint(Painter painter)
    {
        for (var i = 0; i < _items.Count; i++)
        {
            var (graphic, canvas) = _items[i];
            if (canvas is not null)
            {
                // Those with an order of their own are in the draw list.
                if (!canvas.OverrideSorting && canvas.IsShownBy(painter.Camera)) canvas.Paint(painter);
                continue;
            }
            try
            {
                graphic!.Paint(painter, this);
            }
            catch (Exception e)
            {
                graphic!.LogFailure("Paint", e);
            }
        }
    }
}
