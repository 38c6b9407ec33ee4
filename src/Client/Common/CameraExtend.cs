using System.Numerics;
using Engine.Drawing;

namespace Client.Common;

static class CameraExtend
{
    /// <summary>Converts a screen point to a world point at distance 0 from the camera.</summary>
    public static Vector3 ScreenToWorldPoint(this Camera camera, Vector2 point) => camera.ScreenToWorld(new Vector3(point, 0));
}
