using System.Numerics;
using Client.Common;
using Client.UI.Facade;
using Engine;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI;
using Engine.UI.Layout;
using Engine.UI.Meshes;

namespace Client.UI.Widgets.Lists.Scrolling;

/// <summary>
/// Clips the effects in a scroll view. A mask clips only graphics, so this invisible graphic listens to it, and writes the visible
/// area into the effects' materials as "_Area".
/// </summary>
sealed class ClipProxy : Graphic
{
    readonly HashSet<Material> effMaterialSet = [];
    readonly HashSet<Graphic> maskableSet = [];
    RectMask? extraClipper;

    public ClipProxy() => RaycastTarget = false;

    /// <summary>What AddMaskGraphic has collected.</summary>
    public List<Graphic> maskableList { get; } = [];

    RectMask? _mask
    {
        get
        {
            if (field == null) field = SceneObject.GetAbove<RectMask>(activeOnly: false);
            return field;
        }
    }

    /// <summary>Effects are clipped to this mask as well: that of the scroll view around this one.</summary>
    public void SetExtraClipper(RectMask? mask) => extraClipper = mask;

    public void ClearEffMaterial() => effMaterialSet.Clear();

    /// <summary>Clips every renderer below trans from now on. Each gets materials of its own.</summary>
    public void AddAllEffMaterial(Transform trans)
    {
        using var renderers = PooledList<Renderer>.Rent();
        trans.SceneObject.GetAllBelow(renderers.Items, activeOnly: false);
        var area = renderers.Items.Count > 0 ? GetEffClipArea() : default;
        foreach (var renderer in renderers.Items)
        {
            for (var slot = 0; slot < renderer.MaterialCount; slot++)
            {
                // The mask reports its area only when that changes, so a new material needs it now.
                if (renderer.MaterialAt(slot) is { } material && effMaterialSet.Add(material)) ZVUINew.Clip(material, area);
            }
        }
    }

    protected override void OnPopulateMesh(MeshBuilder mesh) { }

    protected override void SetClipRect(Rect rect, bool valid)
    {
        if (effMaterialSet.Count > 0) UpdateEffClip();
    }

    void UpdateEffClip()
    {
        effMaterialSet.RemoveWhere(static material => material == null);
        var area = GetEffClipArea();
        foreach (var material in effMaterialSet) ZVUINew.Clip(material, area);
    }

    /// <summary>The edges of the visible area in the world: left, bottom, right, top. All are 0 if nothing is visible.</summary>
    public Vector4 GetEffClipArea()
    {
        var area = ZVUINew.CalcClipArea(_mask);
        if (extraClipper == null) return area;
        var outer = ZVUINew.CalcClipArea(extraClipper);
        var both = new Vector4(Math.Max(area.X, outer.X), Math.Max(area.Y, outer.Y), Math.Min(area.Z, outer.Z), Math.Min(area.W, outer.W));
        return both.Z > both.X && both.W > both.Y ? both : Vector4.Zero;
    }

    /// <summary>Cuts a rectangle in canvas units down to the extra clipper.</summary>
    public Rect FixClipRect(Rect rect)
    {
        if (extraClipper == null) return rect;
        return rect.Overlaps(extraClipper.PaddedCanvasRect) ? rect.Intersect(extraClipper.PaddedCanvasRect) : default;
    }

    public static Rect GetCanvasRect(RectTransform t, Canvas? canvas) => canvas == null ? default : t.InSpaceOf(canvas.Transform, t.Rect);

    public void ForcePerformClipping() => _mask?.StateChanged();

    public void ClearMaskGraphic()
    {
        maskableSet.Clear();
        maskableList.Clear();
    }

    /// <summary>Collects the graphics below trans that lie under a nested canvas, but not under another mask.</summary>
    /// <param name="force">Collects all active graphics instead.</param>
    public void AddMaskGraphic(Transform trans, bool force, bool ignoreSelf)
    {
        var before = maskableList.Count;
        if (force)
        {
            foreach (var graphic in new Each<Graphic>(trans, Reach.Active))
                if (graphic != this && !(ignoreSelf && graphic.Transform == trans)) maskableList.Add(graphic);
            maskableSet.UnionWith(maskableList);
        }
        else SearchMaskGraphicUnderCanvas(trans, false);
        if (maskableList.Count > before) ForcePerformClipping();
    }

    void SearchMaskGraphicUnderCanvas(Transform at, bool isUnderCanvas)
    {
        var isOwnMask = _mask != null && at == _mask.Transform;
        isUnderCanvas |= !isOwnMask && at.Get<Canvas>() != null;
        if (isUnderCanvas && at.Get<Graphic>() is { } graphic && maskableSet.Add(graphic)) maskableList.Add(graphic);
        if (!isOwnMask && at.Get<RectMask>() != null) return;
        for (var i = at.ChildCount - 1; i >= 0; i--) SearchMaskGraphicUnderCanvas(at.Child(i), isUnderCanvas);
    }
}
