using System.Numerics;
using Client.UI.Widgets.Layout;
using Engine;
using Engine.Objects;
using Engine.UI;
using Engine.UI.Layout;

namespace Client.UI.Framework;

/// <summary>Boxes around trees of rectangles. Where no rectangle counts, the result is an empty box at the origin.</summary>
static partial class ZVUIUtils
{
    /// <summary>The box around a rectangle and all below it, inactive ones too, in its own space.</summary>
    public static Bounds CalculateRelativeBounds(Transform? content) => CalculateRelativeBounds(content, content, true, true, false);

    /// <summary>The box in the space of relativeTo. Without considerInactive, it also skips what its layout tells to be ignored.</summary>
    public static Bounds CalculateRelativeBounds(Transform? relativeTo, Transform? content, bool considerInactive, bool includeChild,
        bool excludeParent)
    {
        if (relativeTo == null || content == null) return default;
        return new BoundsWalk(relativeTo, considerInactive, onlyUIParts: false).Measure(content, includeChild, excludeParent);
    }

    /// <summary>The box around one rectangle in world space.</summary>
    public static Bounds CalculateAbsoluteBounds(Transform? trans) =>
        trans != null && trans.SceneObject.Active ? new BoundsWalk(null, true, false).Measure(trans, false, false) : default;

    public static Bounds GetUIBounding(Transform? content) => GetUIBounding(content, content, true, false);

    /// <summary>Like the relative bounds, but bare rectangles don't count, and the size is rounded to whole units.</summary>
    public static Bounds GetUIBounding(Transform? relativeTo, Transform? content, bool considerInactive, bool excludeParent)
    {
        if (relativeTo == null || content == null) return default;
        var box = new BoundsWalk(relativeTo, considerInactive, onlyUIParts: true).Measure(content, true, excludeParent);
        return box with { Extents = Round(box.Size) / 2 };
    }

    /// <param name="space">The object in whose space the box lies; null is the world.</param>
    struct BoundsWalk(Transform? space, bool considerInactive, bool onlyUIParts)
    {
        Vector3 _min = new(float.MaxValue), _max = new(float.MinValue);

        public Bounds Measure(Transform content, bool includeChild, bool excludeParent)
        {
            if (!excludeParent) Visit(content, includeChild);
            else if (includeChild) VisitChildren(content);
            return _min.X > _max.X ? default : Bounds.FromEdges(_min, _max);
        }

        void Visit(Transform at, bool includeChild)
        {
            if (at is not RectTransform rect) return;
            if (!considerInactive && (!rect.SceneObject.Active || rect.Get<ZVUILayout>() is { ignoreSelf: true })) return;
            if (!onlyUIParts || rect.Get<UIPart>() is not null) AddCorners(rect);
            if (includeChild) VisitChildren(rect);
        }

        void VisitChildren(Transform parent)
        {
            for (var i = 0; i < parent.ChildCount; i++) Visit(parent.Child(i), true);
        }

        void AddCorners(RectTransform rect)
        {
            var area = rect.Rect;
            ReadOnlySpan<Vector2> corners = [area.Min, area.Max, new(area.XMin, area.YMax), new(area.XMax, area.YMin)];
            foreach (var corner in corners)
            {
                var local = new Vector3(corner, 0);
                var point = space is null ? rect.ToWorld(local) : rect.ToSpaceOf(space, local);
                _min = Vector3.Min(_min, point);
                _max = Vector3.Max(_max, point);
            }
        }
    }
}
