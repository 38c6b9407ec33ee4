using System.Numerics;
using Engine.Devices;
using Engine.Drawing;
using Engine.Objects;

namespace Engine.UI;

/// <summary>Where the pixels of a canvas's camera lie in the world. The default value is no grid, and snaps nothing.</summary>
/// <param name="Middle">The world position in the middle of the picture.</param>
/// <param name="Odd">Half a pixel for each axis with an odd number of pixels, whose middle lies on a pixel and not between two.</param>
/// <param name="PixelsPerUnit">Pixels for each world unit.</param>
readonly record struct PixelGrid(Vector2 Middle, Vector2 Odd, float PixelsPerUnit)
{
    /// <summary>Only an orthographic camera has a grid.</summary>
    public static PixelGrid Of(Camera? camera)
    {
        if (camera is not { IsDestroyed: false, Orthographic: true }) return default;
        var picture = camera.Target.IsAlive() ? camera.PictureSize : Screen.Area.Size;
        var position = camera.Transform.Position;
        return new PixelGrid(
            new Vector2(position.X, position.Y), new Vector2((int)picture.X % 2, (int)picture.Y % 2) / 2,
            picture.Y * camera.Viewport.Height / (camera.Size * 2));
    }

    /// <summary>Shifts a world matrix so that its origin lies on the nearest pixel corner.</summary>
    public Matrix4x4 Snap(Matrix4x4 world)
    {
        if (PixelsPerUnit == 0) return world;
        var from = (new Vector2(world.M41, world.M42) - Middle) * PixelsPerUnit + Odd;
        var shift = (new Vector2(MathF.Floor(from.X + 0.5f), MathF.Floor(from.Y + 0.5f)) - from) / PixelsPerUnit;
        world.M41 += shift.X;
        world.M42 += shift.Y;
        return world;
    }
}
