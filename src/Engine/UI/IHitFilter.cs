using System.Numerics;
using Engine.Drawing;

namespace Engine.UI;

/// Narrows where pointers hit the graphics on its object and below. Each that a point passes on the way up must agree.
public interface IHitFilter
{
    /// The point is one of the screen, seen by the camera.
    bool IsRaycastLocationValid(Vector2 point, Camera? camera);
}
