using System.Numerics;
using Engine.Drawing;

namespace Client.Common;

static class CameraExtend
{
    /// <summary>On the camera's own plane.</summary>
    public static Vector3 ScreenToWorldPoint(this Camera camera, Vector2 point) => camera.ScreenToWorld(new Vector3(point, 0));
}
