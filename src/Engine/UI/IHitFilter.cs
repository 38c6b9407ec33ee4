using System.Numerics;
using Engine.Drawing;

namespace Engine.UI;

/// <summary>Narrows where pointers hit the graphics on its object and below. Each that a point passes on the way up must agree.</summary>
public interface IHitFilter
{
    /// <summary>The point is one of the screen, seen by the camera.</summary>
    bool IsRaycastLocationValid(Vector2 point, Camera? camera);
}
