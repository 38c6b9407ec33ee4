using System.Numerics;
using Engine.Drawing;
using Engine.Drawing.Shaders;
using Engine.Objects;

namespace Engine.UI.Meshes;

/// <summary>Clips the graphics below its object to its rectangle, for drawing and for pointers. Nested masks intersect.</summary>
public sealed class RectMask : UIPart, IHitFilter
{
    static readonly ValueId[] s_names = ["_ClipRect", "_Area"];     // effect shaders use either name

    static readonly ValueId s_softness = "_ClipSoftness";

    bool _stateChanged = true;
    int _pass;

    /// <summary>Shrinks the mask's rectangle: left, bottom, right, top.</summary>
    [Setting] public Vector4 Padding { get; set; }

    /// <summary>How wide the edges are in which graphics fade out: left and right, and top and bottom. In canvas units.</summary>
    [Setting]
    public Vector2 Softness
    {
        get;
        set
        {
            field = value;
            _stateChanged = true;
        }
    }

    /// <summary>The nearest mask above, as of the last CanvasTree.Refresh.</summary>
    internal RectMask? Outer { get; set; }

    /// <summary>The shader values that clip everything drawn below this mask.</summary>
    internal ValueSet Values { get; } = new();

    /// <summary>Increases whenever the graphics below need a new SetClipRect.</summary>
    internal int Version { get; private set; }

    /// <summary>The visible area in world x and y, intersected with the outer masks.</summary>
    internal Rect Area { get; private set; }

    /// <summary>Area in canvas units, from the root canvas's pivot.</summary>
    internal Rect CanvasRect
    {
        get
        {
            var canvas = Canvas.Above(Transform)!.Root.Transform;
            Vector3 min = canvas.ToLocal(new Vector3(Area.Min, 0)), max = canvas.ToLocal(new Vector3(Area.Max, 0));
            return Rect.FromEdges(min.X, min.Y, max.X, max.Y);
        }
    }

    /// <summary>The mask's own rectangle less its padding, in canvas units from the root canvas's pivot.</summary>
    public Rect PaddedCanvasRect => Canvas.Above(Transform) is { } canvas ? RectTransform.InSpaceOf(canvas.Root.Transform, Inner) : default;

    Rect Inner => RectTransform.Rect.Inset(Padding);

    /// <summary>Has SetClipRect called on all graphics below in the next canvas update, even if the area is unchanged.</summary>
    public void StateChanged() => _stateChanged = true;

    /// <summary>Computes Area, once for each pass and after the outer mask's. If it changed, the subtree is marked as dirty.</summary>
    internal void UpdateArea(int pass)
    {
        if (_pass == pass || !ReferenceEquals(RectTransform.Mask, this)) return;
        _pass = pass;
        Outer?.UpdateArea(pass);
        var inner = Inner;
        var box = new Bounds(new Vector3(inner.Center, 0), new Vector3(inner.Size / 2, 0)).Transformed(Transform.World);
        var area = Rect.FromEdges(box.Min.X, box.Min.Y, box.Max.X, box.Max.Y);
        if (Outer is not null) area = area.Intersect(Outer.Area);
        if (area == Area && !_stateChanged) return;
        Area = area;
        _stateChanged = false;
        Version++;
        foreach (var name in s_names) Values.SetVector(name, new Vector4(area.Min, area.XMax, area.YMax));
        Values.SetVector(s_softness, new Vector4(Softness * box.Size.AsVector2() / Vector2.Max(inner.Size, Vector2.One), 0, 0));
        CanvasTree.SetDirty(RectTransform);
    }

    internal bool MayShow(in Bounds box) =>
        box.Max.X > Area.XMin && box.Min.X < Area.XMax && box.Max.Y > Area.YMin && box.Min.Y < Area.YMax && Area.Width > 0
            && Area.Height > 0;

    public bool IsRaycastLocationValid(Vector2 point, Camera? camera) =>
        RectTransform.TryGetLocalPoint(point, camera, out var local) && Inner.Contains(local);

    protected override void OnEnable()
    {
        RectTransform.Mask = this;
        CanvasTree.Masks.Add(this);
        CanvasTree.SetDirty(RectTransform);
    }

    protected override void OnDisable()
    {
        if (ReferenceEquals(RectTransform.Mask, this)) RectTransform.Mask = null;
        CanvasTree.Masks.Remove(this);
        CanvasTree.SetDirty(RectTransform);
    }

    internal override void OnMovedInTree()
    {
        if (IsOn && Transform is Layout.RectTransform rect) CanvasTree.SetDirty(rect);
    }
}
