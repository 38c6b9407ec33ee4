using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI;
using Engine.UI.Layout;

namespace Client.UI.Widgets;

/// <summary>Lets pointers hit an element only within a circle around its pivot, or within a ring if innerRadius is above 0.</summary>
sealed class CircleEventArea : Behaviour, IHitFilter
{
    [Setting] public float radius;
    [Setting] public float innerRadius;

    public bool IsRaycastLocationValid(Vector2 point, Camera? camera)
    {
        var distance = Transform is RectTransform rect && rect.TryGetLocalPoint(point, camera, out var local) ? local.Length() : 0;
        return distance < radius && !(innerRadius > 0 && distance <= innerRadius);
    }
}
