using System.Numerics;
using Engine;
using Engine.Drawing;

namespace Client.Presentation.Rendering;

/// <summary>Blur and distance field of small masks, on the CPU. The caller uploads the destination. Main thread only.</summary>
static class GenerateSDF
{
    /// <summary>A cell of the distance field.</summary>
    /// <param name="distance">The signed distance to the mask's edge, less the smallest one.</param>
    /// <param name="color">The source's colour, with the normalised distance as its green.</param>
    public record struct Pixel(bool isIn, float distance, Color color);

    /// <summary>The size of the largest mask that can be blurred.</summary>
    public const int sourceWidth = 79, sourceHeight = 79;

    static readonly Vector4[] pixels = new Vector4[sourceWidth * sourceHeight];

    /// <summary>
    /// One 3 by 3 blur of green, and of red if blurR is odd. The result is written transposed. Source and destination may be the same.
    /// </summary>
    /// <param name="radius">At 0 nothing is blurred; at 2/3 all nine pixels weigh the same.</param>
    public static void GenerateSDFTex2(Texture source, Texture destination, float radius, int blurR)
    {
        if (!CanBlur(source, destination)) return;
        var size = source.Width;
        for (var i = 0; i < size * size; i++) pixels[i] = source.GetPixel(i % size, i / size).ToVector();
        var k = Math.Clamp(radius, 0, 1);
        for (var i = 0; i < destination.Width * destination.Height; i++)
        {
            var (row, column) = Math.DivRem(i, destination.Width);
            var sides = At(row + 1, column) + At(row, column + 1) + At(row - 1, column) + At(row, column - 1);
            var corners = At(row + 1, column + 1) + At(row - 1, column + 1) + At(row - 1, column - 1) + At(row + 1, column - 1);
            var blurred = (1 - k) * (1 - k) * At(row, column) + k * (1 - k) / 2 * sides + k * k / 4 * corners;
            destination.SetPixel(row, column, new Color(blurR % 2 != 0 ? blurred.X : pixels[i].X, blurred.Y, pixels[i].Z, pixels[i].W));
        }

        Vector4 At(int row, int column) => pixels[Math.Clamp(row, 0, size - 1) * size + Math.Clamp(column, 0, size - 1)];
    }

    /// <summary>Logs an error for masks that the blur can't take.</summary>
    internal static bool CanBlur(Texture source, Texture destination)
    {
        if (source.Width == source.Height && destination.Width == destination.Height && source.Width <= sourceWidth
            && destination.Width <= source.Width) return true;
        Log.Error("drawing",
            $"Mask '{source.Name}' of {source.Width} by {source.Height} can't be blurred into {destination.Width} by {destination.Height}: "
            + $"both must be square and at most {sourceWidth} wide, and the destination no larger than the source");
        return false;
    }

    /// <summary>
    /// Writes each pixel's signed distance to the mask's edge into green, scaled to run from 0 to 1. A pixel is inside if its green is 1.
    /// Returns the field by [x, y].
    /// </summary>
    /// <param name="serchDistance">Distances are capped at this many pixels.</param>
    public static Pixel[,] GenerateSDFTex(Texture source, Texture destination, int serchDistance)
    {
        var field = new Pixel[source.Width, source.Height];
        for (var x = 0; x < source.Width; x++)
            for (var y = 0; y < source.Height; y++) field[x, y] = new Pixel(source.GetPixel(x, y).G == 1, 0, source.GetPixel(x, y));

        int width = Math.Min(source.Width, destination.Width), height = Math.Min(source.Height, destination.Height);
        float most = -serchDistance, least = serchDistance;
        for (var x = 0; x < width; x++)
        {
            for (var y = 0; y < height; y++)
            {
                var distance = DistanceToOtherKind(field, x, y, serchDistance);
                if (!field[x, y].isIn) distance = -distance;
                field[x, y].distance = distance;
                if (field[x, y].isIn) most = MathF.Max(most, distance);
                else least = MathF.Min(least, distance);
            }
        }
        for (var x = 0; x < width; x++)
        {
            for (var y = 0; y < height; y++)
            {
                ref var pixel = ref field[x, y];
                pixel.distance -= least;
                var green = pixel.isIn ? 1f : 0f;
                if (most > least) green = pixel.distance / (most - least);
                pixel.color = pixel.color with { G = green };
                destination.SetPixel(x, y, pixel.color);
            }
        }
        return field;
    }

    static int DistanceToOtherKind(Pixel[,] field, int x, int y, int reach)
    {
        var nearest = reach;
        for (var i = Math.Max(x - reach, 0); i < Math.Min(field.GetLength(0), x + reach); i++)
            for (var k = Math.Max(y - reach, 0); k < Math.Min(field.GetLength(1), y + reach); k++)
                if (field[i, k].isIn != field[x, y].isIn)
                    nearest = Math.Min(nearest, (int)MathF.Sqrt((i - x) * (i - x) + (k - y) * (k - y)));
        return nearest;
    }
}
