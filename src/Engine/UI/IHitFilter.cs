using System.Numerics;
using Engine.Drawing;

namespace Engine.UI;

/// <summary>
/// Restricts where pointers hit the graphics on its object and below. All filters from a graphic up to the root must accept the point.
/// </summary>
public interface IHitFilter
{
    /// <summary>The point is in screen pixels.</summary>
    bool IsRaycastLocationValid(Vector2 point, Camera? camera);
}
