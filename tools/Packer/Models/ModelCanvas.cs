using System.Numerics;
using Engine;
using Packer.Pictures;

namespace Packer.Models;

/// <summary>
/// A picture of model faces, drawn without a GPU. Each pixel is the mean of several samples, and each sample has a depth.
/// </summary>
sealed class ModelCanvas(int pixelWidth, int pixelHeight)
{
    /// <summary>The samples of a pixel, in a row and in a column.</summary>
    const int Samples = 4;

    readonly int _width = pixelWidth * Samples, _height = pixelHeight * Samples;

    readonly float[] _depths = [.. Enumerable.Repeat(float.NegativeInfinity, pixelWidth * pixelHeight * Samples * Samples)];
    readonly Vector3[] _colors = new Vector3[pixelWidth * pixelHeight * Samples * Samples];

    /// <summary>In samples.</summary>
    public int Width => _width;

    /// <summary>In samples.</summary>
    public int Height => _height;

    /// <summary>Draws a triangle that faces the viewer, which means that its corners run clockwise.</summary>
    public void Fill(CanvasPoint a, CanvasPoint b, CanvasPoint c)
    {
        var area = Side(a, b, c.X, c.Y);
        if (area <= 0) return;
        var left = (int)MathF.Max(0, MathF.Min(a.X, MathF.Min(b.X, c.X)));
        var right = (int)MathF.Min(_width - 1, MathF.Max(a.X, MathF.Max(b.X, c.X)));
        var top = (int)MathF.Max(0, MathF.Min(a.Y, MathF.Min(b.Y, c.Y)));
        var bottom = (int)MathF.Min(_height - 1, MathF.Max(a.Y, MathF.Max(b.Y, c.Y)));
        for (var y = top; y <= bottom; y++)
        {
            for (var x = left; x <= right; x++)
            {
                var shareA = Side(b, c, x + 0.5f, y + 0.5f) / area;
                var shareB = Side(c, a, x + 0.5f, y + 0.5f) / area;
                var shareC = 1 - shareA - shareB;
                if (shareA < 0 || shareB < 0 || shareC < 0) continue;
                var depth = a.Depth * shareA + b.Depth * shareB + c.Depth * shareC;
                if (depth <= _depths[y * _width + x]) continue;
                _depths[y * _width + x] = depth;
                _colors[y * _width + x] = a.Color * shareA + b.Color * shareB + c.Color * shareC;
            }
        }
    }

    /// <summary>The picture at its final size, over a background that runs from the first colour at the top to the second.</summary>
    public Pixels Shrink((Color Top, Color Bottom)? back)
    {
        var picture = new Pixels(_width / Samples, _height / Samples);
        for (var y = 0; y < picture.Height; y++)
        {
            for (var x = 0; x < picture.Width; x++)
            {
                var sum = Vector3.Zero;
                var covered = 0;
                for (var i = 0; i < Samples * Samples; i++)
                {
                    var sample = (y * Samples + i / Samples) * _width + x * Samples + i % Samples;
                    if (float.IsNegativeInfinity(_depths[sample])) continue;
                    sum += Vector3.Min(_colors[sample], Vector3.One);
                    covered++;
                }
                var share = covered / (float)(Samples * Samples);
                var own = covered == 0 ? default : new Color(sum.X / covered, sum.Y / covered, sum.Z / covered);
                picture[x, y] = back is { } colors
                    ? Color.Lerp(Color.Lerp(colors.Top, colors.Bottom, (float)y / picture.Height), own, share)
                    : own.WithAlpha(share);
            }
        }
        return picture;
    }

    /// <summary>Twice the area of the triangle between the edge and the point; positive on the inner side.</summary>
    static float Side(CanvasPoint from, CanvasPoint to, float x, float y) =>
        (to.X - from.X) * (y - from.Y) - (to.Y - from.Y) * (x - from.X);
}
