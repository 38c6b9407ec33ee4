using System.Numerics;
using Engine;
using Engine.Drawing;
using Engine.Objects;

namespace Client.UI.Framework.Models;

/// <summary>Answers what the camera on this object can see.</summary>
sealed class PerspectiveCameraManager : Behaviour
{
    Camera cam => Require<Camera>();

    public bool CheckPointIsInCamera(Vector3 point) => SidesOutside(point) == 0;

    /// <summary>False only if one side of the view has all eight corners beyond it.</summary>
    public bool CheckBoundIsInCamera(Bounds box)
    {
        var sides = 63;
        for (var corner = 0; corner < 8; corner++)
            sides &= SidesOutside(box.Center + box.Size * (new Vector3(corner & 1, corner >> 1 & 1, corner >> 2) - new Vector3(0.5f)));
        return sides == 0;
    }

    /// <summary>One bit for each side of the view beyond which the point lies.</summary>
    int SidesOutside(Vector3 point)
    {
        var clip = Vector4.Transform(new Vector4(point, 1), cam.WorldToCamera * cam.Projection);
        var sides = 0;
        for (var axis = 0; axis < 3; axis++) sides |= ((clip[axis] < -clip.W ? 1 : 0) | (clip[axis] > clip.W ? 2 : 0)) << 2 * axis;
        return sides;
    }

    /// <summary>The corners of the near plane and then of the far one, as if the camera weren't turned.</summary>
    public List<Vector3> GetPosLocation()
    {
        var slope = MathF.Tan(float.DegreesToRadians(cam.FieldOfView) / 2);
        int[] signs = [-1, 1];
        var corners =
            from distance in new[] { cam.Near, cam.Far }
            from x in signs
            from y in signs
            select Transform.Position + new Vector3(slope * cam.Aspect * x, slope * y, 1) * distance;
        return [.. corners];
    }
}
