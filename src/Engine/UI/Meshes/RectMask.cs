using System.Numerics;
using Engine.Drawing;
using Engine.Objects;

namespace Engine.UI.Meshes;

/// <summary>
/// Shows of all that lies below its object only what is within its rectangle, and lets pointers hit no more than that.
/// Within other masks, what all of them show.
/// </summary>
public sealed class RectMask : UIPart, IHitFilter
{
    static readonly ValueId[] s_names = ["_ClipRect", "_Area"];     // effect shaders know either

    bool _stateChanged = true;
    int _pass;

    /// <summary>How much narrower than the rectangle it is: left, bottom, right, top.</summary>
    [Setting] public Vector4 Padding { get; set; }

    /// <summary>The mask that it lies in, as CanvasTree last found it.</summary>
    internal RectMask? Outer { get; set; }

    /// <summary>For all that is drawn below it.</summary>
    internal ValueSet Values { get; } = new();

    /// <summary>Another number whenever graphics below it must be told.</summary>
    internal int Version { get; private set; }

    /// <summary>What shows, in the world's x and y.</summary>
    internal Rect Area { get; private set; }

    /// <summary>The same in canvas units, from the root canvas's pivot.</summary>
    internal Rect CanvasRect
    {
        get
        {
            var canvas = Canvas.Above(Transform)!.Root.Transform;
            Vector3 min = canvas.ToLocal(new Vector3(Area.Min, 0)), max = canvas.ToLocal(new Vector3(Area.Max, 0));
            return Rect.FromEdges(min.X, min.Y, max.X, max.Y);
        }
    }

    Rect Inner => RectTransform.Rect.Inset(Padding);

    /// <summary>All graphics below are told what shows, changed or not.</summary>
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
        (Area, _stateChanged) = (area, false);
        Version++;
        foreach (var name in s_names) Values.SetVector(name, new Vector4(area.Min, area.XMax, area.YMax));
        CanvasTree.SetDirty(RectTransform);
    }

    internal bool MayShow(in Bounds box) =>
        box.Max.X > Area.XMin && box.Min.X < Area.XMax && box.Max.Y > Area.YMin && box.Min.Y < Area.YMax && Area.Width > 0 && Area.Height > 0;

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
