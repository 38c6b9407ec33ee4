using System.Numerics;
using Engine.Devices;
using Engine.Drawing;
using Engine.Drawing.Painting;
using Engine.Objects;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Engine.UI.Texts;

namespace Engine.UI;

/// <summary>
/// Draws the graphics below it in tree order, later ones on top. A nested canvas is drawn at its place in the parent canvas unless it
/// overrides sorting. A camera shows a canvas only if it draws the layers of that canvas and of all canvases above it; the layers of
/// single graphics are ignored.
/// </summary>
public sealed class Canvas : Drawable, ICanvasItem
{
    float _scaleFactor = 1;
    float _sharpness = 1;               // window pixels for each of the screen's; 1 if the camera draws into a texture
    (PixelGrid Grid, int DestroyedSprites) _paintedWith;        // when one of these changes, all blocks are rebuilt

    /// <summary>
    /// For a root canvas: the camera that draws it and whose viewport it fills. Without one the canvas keeps its size, and every camera
    /// draws it.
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

    /// <summary>
    /// For a perspective camera: the canvas faces it, at the scale at which it would fill the picture at this distance. It doesn't follow
    /// the camera's position, so children that were placed in the world stay there when the camera moves afterwards.
    /// </summary>
    [Setting] public float PlaneDistance { get; set; } = 100;

    /// <summary>Whether a nested canvas is sorted by its own sorting layer and order.</summary>
    [Setting] public bool OverrideSorting { get; set; }

    public RectTransform RectTransform => RectTransform.Of(this);

    /// <summary>The screen's pixels for each canvas unit.</summary>
    public float ScaleFactor => Root._scaleFactor;

    /// <summary>The pixels for each canvas unit that are really drawn. A resized window has other pixels than the screen.</summary>
    public float DrawnPixelsPerUnit => Root._scaleFactor * Root._sharpness;

    /// <summary>
    /// How much finer than one pixel for each unit texts are drawn. For a canvas without a camera, which can't know its size on screen.
    /// </summary>
    [Setting] public float TextScale { get; set; } = 1;

    public Canvas Root => Above(Transform.Parent)?.Root ?? this;

    /// <summary>The nearest canvas above, as of the last CanvasTree.Refresh.</summary>
    internal Canvas? Parent { get; set; }

    /// <summary>The graphics and nested canvases that it shows; CanvasTree fills it.</summary>
    internal CanvasItems Items { get; } = new();

    CanvasBlock? ICanvasItem.Block { get; set; }

    /// <summary>The canvas whose sorting layer and order apply to this one: itself or an ancestor.</summary>
    internal Canvas Sorted => Parent is null || OverrideSorting ? this : Parent.Sorted;

    /// <summary>The nearest canvas on this object or above it.</summary>
    public static Canvas? Above(Transform? at)
    {
        for (; at is not null; at = at.Parent)
            if (at is RectTransform { Canvas: { } canvas }) return canvas;
        return null;
    }

    /// <summary>Updates all layouts, texts and meshes now instead of at the end of the frame.</summary>
    public static void ForceUpdate() => CanvasPass.Run();

    /// <summary>Sizes and scales a root canvas to fill its camera's viewport.</summary>
    internal void Fit()
    {
        if (!IsOn || !Camera.IsAlive() || Above(Transform.Parent) is not null) return;
        var picture = Camera.PictureSize * Camera.Viewport.Size;
        var factor = Get<CanvasScaler>() is { IsOn: true } scaler ? scaler.FactorFor(picture) : 1;
        var size = picture / factor;
        RectTransform.SizeDelta = size;
        var halfHeight = Camera.Orthographic ? Camera.Size : PlaneDistance * Camera.Slope;
        RectTransform.LocalScale = new Vector3(halfHeight * 2 / size.Y);
        if (!Camera.Orthographic) RectTransform.Rotation = Camera.Transform.Rotation;
        var sharpness = Camera.Target.IsAlive() ? 1 : Screen.Sharpness;
        if (factor == _scaleFactor && sharpness == _sharpness) return;
        _scaleFactor = factor;
        _sharpness = sharpness;
        using var graphics = PooledList<Graphic>.Rent();
        SceneObject.GetAllBelow(graphics.Items);
        foreach (var graphic in graphics.Items) graphic.SetAllDirty();
    }

    protected override void Awake()
    {
        if (RectTransform.Canvas is { } replaced) CanvasItems.Remove(replaced);
        RectTransform.Canvas = this;
        CanvasTree.SetDirty(RectTransform);
    }

    protected override void OnDestroy()
    {
        Items.Clear();
        // Another canvas may have replaced it.
        if (Transform is not Layout.RectTransform rect || !ReferenceEquals(rect.Canvas, this)) return;
        rect.Canvas = null;
        CanvasTree.SetDirty(rect);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (Transform is not Layout.RectTransform rect) return;            // Awake has logged that
        CanvasTree.Canvases.Add(this);
        CanvasTree.SetDirty(rect);
        Fit();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        CanvasTree.Canvases.Remove(this);
        Leave();
        Items.Clear();
    }

    internal override void OnMovedInTree()
    {
        base.OnMovedInTree();
        if (IsOn) Leave();
    }

    /// <summary>Leaves the parent canvas; CanvasTree finds the new place, if there is one.</summary>
    void Leave()
    {
        CanvasItems.Remove(this);
        if (Transform is Layout.RectTransform rect) CanvasTree.SetDirty(rect);
    }

    /// <summary>Marks the texts whose glyphs have moved in the atlas.</summary>
    internal void RenewTexts()
    {
        foreach (var block in Items.Blocks)
            foreach (var item in block.Items)
                if (item is GlyphGraphic { IsStale: true } text) text.Renew();
    }

    // ---- drawing

    /// <summary>A canvas is drawn before all renderers of the same sorting order.</summary>
    internal override (int Queue, int Material) SortingKeyOf(int part) => (0, 0);

    internal override Vector3 SortingPoint => Transform.Position;

    internal override bool IsSeenBy(Camera camera) => ReferenceEquals(Sorted, this) && IsShownBy(camera);

    /// <summary>Whether the camera shows this canvas, on its own or nested in another.</summary>
    internal bool IsShownBy(Camera camera) =>
        (camera.CullingMask & 1 << SceneObject.Layer) != 0 && (Parent?.IsShownBy(camera) ?? (!Camera.IsAlive() || Camera == camera));

    internal override void Paint(Painter painter, int part) => Paint(painter);

    /// <summary>Paints it at its place in the parent canvas, unless it overrides sorting: then DrawList paints it.</summary>
    internal void PaintNested(Painter painter)
    {
        if (!OverrideSorting && IsShownBy(painter.Camera)) Paint(painter);
    }

    void Paint(Painter painter)
    {
        var state = (Grid: PixelGrid.Of(Root.Camera), Sprite.DestroyedCount);
        if (state != _paintedWith) Items.SetDirty();
        _paintedWith = state;
        foreach (var block in Items.Blocks) block.Paint(painter, state.Grid);
    }
}
