using System.Numerics;
using Engine.Devices;
using Engine.Drawing;

namespace Client.Story.Building;

/// <summary>Moves the main camera over the ground at height 0. It must be orthographic, and look down at a slant.</summary>
static class GroundCamera
{
    public static Vector3 ScreenToPlanePos(Vector2 screen) =>
        Camera.Main?.ScreenRay(screen) is { } ray ? ray.Origin + ToGround(ray.Origin, ray.Direction) : default;

    /// <summary>Turns the camera about the vertical axis, by degrees, and keeps the ground point that it looks at.</summary>
    public static void RotateCameraView(float offset)
    {
        if (Camera.Main?.Transform is not { } camera) return;
        var place = camera.Position;
        var ground = camera.Position + ToGround(camera.Position, camera.Forward);
        camera.LocalEuler += new Vector3(0, offset, 0);
        camera.Position = ground - ToGround(place, camera.Forward);
    }

    /// <summary>Follows a drag of some pixels. The ground point that the camera looks at stays between the two corners.</summary>
    public static void Drag(Vector2 delta, Vector2 least, Vector2 most)
    {
        if (Camera.Main is not { Transform: var camera } main) return;
        var way = delta * (2 * main.Size / Screen.Height);
        var place = camera.Position - camera.Right * way.X - camera.Forward with { Y = 0 } * way.Y;
        var sight = ToGround(place, camera.Forward);
        var ground = place + sight;
        camera.Position = ground with
        {
            X = MathF.Min(MathF.Max(ground.X, least.X), most.X),
            Z = MathF.Min(MathF.Max(ground.Z, least.Y), most.Y)
        } - sight;
    }

    static Vector3 ToGround(Vector3 from, Vector3 direction) => direction * MathF.Abs(from.Y / direction.Y);
}
