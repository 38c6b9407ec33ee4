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

    /// <summary>All of them, the nearest first.</summary>
    public static void Cast(Vector2 point, List<UIHit> hits)
    {
        hits.Clear();
        Cast(point, hits, out _);
        hits.Sort(s_nearestFirst);
    }

    internal static UIHit Nearest(Vector2 point)
    {
        Cast(point, null, out var nearest);
        return nearest;
    }

    static void Cast(Vector2 point, List<UIHit>? hits, out UIHit nearest)
    {
        CanvasTree.Refresh();
        TreeOrder.Refresh();
        nearest = default;
        foreach (var canvas in CanvasTree.Canvases)
        {
            if (canvas.Targets.Count == 0 || canvas.Get<CanvasRayCaster>() is not { IsOn: true }) continue;
            var camera = canvas.Root.Camera.IsAlive() ? canvas.Root.Camera : Camera.Main;
            if (camera == null || !camera.IsOn || !canvas.IsShownBy(camera)) continue;
            var place = camera.ScreenToViewport(new Vector3(point, 0));
            if (place.X is < 0 or > 1 || place.Y is < 0 or > 1) continue;           // what waits beside the picture can't be seen
            var ray = camera.ScreenRay(point);
            for (var i = canvas.Targets.Count - 1; i >= 0; i--)
            {
                var hit = new UIHit(canvas.Targets[i], camera);
                if (hits == null && nearest.Graphic is not null && Compare(hit, nearest) < 0) continue;
                if (!IsHit(hit.Graphic!, ray, point, camera)) continue;
                hits?.Add(hit);
                nearest = hit;
            }
        }
    }

    static bool IsHit(Graphic graphic, in Ray ray, Vector2 point, Camera camera)
    {
        if (!graphic.RectTransform.TryHit(ray, out var place, out var isBehind) || isBehind) return false;
        if (!graphic.RectTransform.Rect.Inset(graphic.RaycastPadding).Contains(place) || !graphic.IsHitAt(place)) return false;
        for (var at = graphic.Transform; at is not null; at = at.Parent)
        {
            var components = at.SceneObject.Components;
            for (var i = 0; i < components.Count; i++)
                if (components[i] is IHitFilter filter and not Behaviour { IsOn: false } && !filter.IsRaycastLocationValid(point, camera)) return false;
        }
        return true;
    }

    /// <summary>Above 0 if a lies on top of b: by camera, then as they are drawn.</summary>
    static int Compare(in UIHit a, in UIHit b)
    {
        var order = a.Camera!.Depth.CompareTo(b.Camera!.Depth);
        if (order != 0) return order;
        Canvas above = a.Graphic!.Canvas!.Sorted, below = b.Graphic!.Canvas!.Sorted;
        if (ReferenceEquals(above, below)) return a.Graphic.Transform.TreePlace.CompareTo(b.Graphic.Transform.TreePlace);
        order = above.LayerNumber.CompareTo(below.LayerNumber);
        if (order == 0) order = above.SortingOrder.CompareTo(below.SortingOrder);
        return order != 0 ? order : above.Transform.TreePlace.CompareTo(below.Transform.TreePlace);
    }
}
