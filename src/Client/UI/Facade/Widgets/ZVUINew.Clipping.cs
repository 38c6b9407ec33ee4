using System.Numerics;
using Client.Common;
using Client.UI.Kit;
using Client.UI.Widgets.Lists.Scrolling;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI.Meshes;

namespace Client.UI.Facade;

// Clipping effects to a mask. A mask clips only graphics, so effect shaders discard what lies outside their value "_Area".
static partial class ZVUINew
{
    const string ClipKeyword = "_PARTICILE_CLIP";

    static readonly ValueId s_clipArea = "_Area";

    /// <summary>
    /// Clips the effects below trans to the nearest enabled mask above. In a scroll view, the area follows the view from then on.
    /// </summary>
    public static void UpdateClip(Transform? trans)
    {
        var mask = trans.OrNull()?.SceneObject.GetAbove<RectMask>(activeOnly: false);
        while (mask is { Enabled: false }) mask = mask.Transform.Parent?.SceneObject.GetAbove<RectMask>(activeOnly: false);
        if (mask == null) return;
        var area = CalcClipArea(mask);
        // An effect may arrive while its window is hidden, and nobody would clip it later.
        foreach (var renderer in new Each<Renderer>(trans, Reach.Active))
            for (var slot = 0; slot < renderer.MaterialCount; slot++) Clip(renderer.MaterialAt(slot), area);
        mask.SceneObject.Get<ZVUIScrollView>()?.AddEffectToClip(trans);
    }

    public static void Clip(List<Material?> materials, RectMask? mask)
    {
        var area = CalcClipArea(mask);
        foreach (var material in materials) Clip(material, area);
    }

    internal static void Clip(Material? material, Vector4 area)
    {
        if (material == null) return;
        material.Values.SetKeyword(ClipKeyword, true);
        material.Values.SetVector(s_clipArea, area);
    }

    /// <summary>The edges of the mask's rectangle in the world: left, bottom, right, top.</summary>
    public static Vector4 CalcClipArea(RectMask? mask)
    {
        if (mask == null) return Vector4.Zero;
        Span<Vector3> corners = stackalloc Vector3[4];
        mask.RectTransform.GetWorldCorners(corners);
        return new Vector4(corners[0].X, corners[0].Y, corners[2].X, corners[2].Y);
    }

    public static void SetPanelClipOffset(Vector2 offset, Transform? trans, string? path = null) =>
        Find<KitPanel>(trans, path)?.ClipOffset = offset;
}
