using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Rays;
using Engine.UI;
using Engine.UI.Layout;

namespace Client.UI.Framework;

/// <summary>Lets pointers hit an element only inside an outline. Without an outline, the whole element is hit.</summary>
sealed class PolygonEventArea : Behaviour, IHitFilter
{
    [Setting] public PolygonArea? polygonArea;

    public bool IsRaycastLocationValid(Vector2 point, Camera? camera)
    {
        if (polygonArea == null || Transform is not RectTransform rect) return true;
        rect.TryGetLocalPoint(point, camera, out var local);
        return polygonArea.Contains(rect.ToWorld(new Vector3(local, 0)).AsVector2());
    }
}
