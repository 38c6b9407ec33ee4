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
        return new BoundsWalk(WorldToLocal(relativeTo), considerInactive, onlyUIParts: false).Measure(content, includeChild, excludeParent);
    }

    /// <summary>The box around one rectangle in world space.</summary>
    public static Bounds CalculateAbsoluteBounds(Transform? trans) =>
        trans != null && trans.SceneObject.Active ? new BoundsWalk(Matrix4x4.Identity, true, false).Measure(trans, false, false) : default;

    public static Bounds GetUIBounding(Transform? content) => GetUIBounding(content, content, true, false);

    /// <summary>Like the relative bounds, but bare rectangles don't count, and the size is rounded to whole units.</summary>
    public static Bounds GetUIBounding(Transform? relativeTo, Transform? content, bool considerInactive, bool excludeParent)
    {
        if (relativeTo == null || content == null) return default;
        var box = new BoundsWalk(WorldToLocal(relativeTo), considerInactive, onlyUIParts: true).Measure(content, true, excludeParent);
        return box with { Extents = Round(box.Size) / 2 };
    }

    /// <summary>Built level by level, because UI elements often have a z scale of 0, and then their matrix has no inverse.</summary>
    static Matrix4x4 WorldToLocal(Transform trans)
    {
        static float Inverse(float scale) => scale == 0 ? 0 : 1 / scale;

        var scale = trans.LocalScale;
        var step = Matrix4x4.CreateTranslation(-trans.LocalPosition)
            * Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(trans.LocalRotation))
            * Matrix4x4.CreateScale(Inverse(scale.X), Inverse(scale.Y), Inverse(scale.Z));
        return trans.Parent is { } parent ? WorldToLocal(parent) * step : step;
    }

    struct BoundsWalk(Matrix4x4 fromWorld, bool considerInactive, bool onlyUIParts)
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
            if (!considerInactive && (!rect.SceneObject.ActiveInHierarchy || rect.Get<ZVUILayout>() is { ignoreSelf: true })) return;
            if (!onlyUIParts || rect.Get<UIPart>() is not null) AddCorners(rect);
            if (includeChild) VisitChildren(rect);
        }

        void VisitChildren(Transform parent)
        {
            for (var i = 0; i < parent.ChildCount; i++) Visit(parent.Child(i), true);
        }

        void AddCorners(RectTransform rect)
        {
            Span<Vector3> corners = stackalloc Vector3[4];
            rect.GetWorldCorners(corners);
            foreach (var corner in corners)
            {
                var point = Vector3.Transform(corner, fromWorld);
                _min = Vector3.Min(_min, point);
                _max = Vector3.Max(_max, point);
            }
        }
    }
}
