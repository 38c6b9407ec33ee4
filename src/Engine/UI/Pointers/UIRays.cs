using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Scenes;
using Engine.UI.Meshes;

namespace Engine.UI.Pointers;

/// <summary>Finds the graphics under a point of the screen.</summary>
public static class UIRays
{
    static readonly Comparison<UIHit> s_nearestFirst = static (a, b) => Compare(b, a);

    /// <summary>Fills the list with all graphics under the point, the topmost first.</summary>
    public static void Cast(Vector2 point, List<UIHit> hits)
    {
        hits.Clear();
        Cast(point, hits, out _);
        hits.Sort(s_nearestFirst);
    }

    /// <summary>The topmost graphic under the point.</summary>
    public static UIHit Nearest(Vector2 point)
    {
        Cast(point, null, out var nearest);
        return nearest;
    }

    static void Cast(Vector2 point, List<UIHit>? hits, out UIHit nearest)
    {
        CanvasTree.Refresh();
        nearest = default;
        foreach (var canvas in CanvasTree.Canvases)
        {
            if (canvas.Items.Blocks.Count == 0 || canvas.Get<CanvasRayCaster>() is not { IsOn: true }) continue;
            var camera = canvas.Root.Camera.OrNull() ?? Camera.Main;
            if (camera == null || !camera.IsOn || !canvas.IsShownBy(camera)) continue;
            var place = camera.ScreenToViewport(new Vector3(point, 0));
            if (place.X is < 0 or > 1 || place.Y is < 0 or > 1) continue;           // graphics outside the viewport are invisible
            var ray = camera.ScreenRay(point);
            var hit = Cast(canvas, ray, point, camera, hits);
            if (hit.Graphic is not null && (nearest.Graphic is null || Compare(hit, nearest) > 0)) nearest = hit;
        }
    }

    /// <summary>With a list, adds all hits of the canvas to it; without, returns the topmost one.</summary>
    static UIHit Cast(Canvas canvas, in Ray ray, Vector2 point, Camera camera, List<UIHit>? hits)
    {
        var blocks = canvas.Items.Blocks;
        for (var b = blocks.Count - 1; b >= 0; b--)
        {
            var items = blocks[b].Items;
            for (var i = items.Count - 1; i >= 0; i--)
            {
                if (items[i] is not Graphic { TakesRays: true } graphic || !IsHit(graphic, ray, point, camera)) continue;
                if (hits == null) return new UIHit(graphic, camera);
                hits.Add(new UIHit(graphic, camera));
            }
        }
        return default;
    }

    static bool IsHit(Graphic graphic, in Ray ray, Vector2 point, Camera camera)
    {
        if (!graphic.RectTransform.TryHit(ray, out var place)) return false;
        if (!graphic.RectTransform.Rect.Inset(graphic.RaycastPadding).Contains(place) || !graphic.IsHitAt(place)) return false;
        // One that is turned round can't be hit, but one that is mirrored by its scale can.
        if (Vector3.Dot(ray.Direction, graphic.Transform.Forward) < 0) return false;
        for (var at = graphic.Transform; at is not null; at = at.Parent)
        {
            var components = at.SceneObject.Components;
            for (var i = 0; i < components.Count; i++)
                if (components[i] is IHitFilter filter and not Behaviour { IsOn: false } && !filter.IsRaycastLocationValid(point, camera))
                    return false;
        }
        return true;
    }

    /// <summary>Positive if a lies on top of b: by camera depth, then by drawing order.</summary>
    static int Compare(in UIHit a, in UIHit b)
    {
        var order = a.Camera!.Depth.CompareTo(b.Camera!.Depth);
        if (order != 0) return order;
        Canvas above = a.Graphic!.Canvas!.Sorted, below = b.Graphic!.Canvas!.Sorted;
        if (ReferenceEquals(above, below)) return TreeOrder.Compare(a.Graphic.Transform, b.Graphic.Transform);
        order = above.LayerNumber.CompareTo(below.LayerNumber);
        if (order == 0) order = above.SortingOrder.CompareTo(below.SortingOrder);
        return order != 0 ? order : TreeOrder.Compare(above.Transform, below.Transform);
    }
}
