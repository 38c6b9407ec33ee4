/*
 * Holds a picture as one array of colours, row after row, and converts it from and to files with
 * Skia. Decode reads a file and From takes over a drawn bitmap; ToPng writes the result. Decode
 * and ToPng copy raw bytes, so Info must describe exactly the layout of Color32. SpreadColors
 * belongs between drawing and ToPng.
 */
using System.Runtime.InteropServices;
using Engine;
using SkiaSharp;

namespace Packer.Pictures;

/// <summary>A picture in memory with straight alpha, as the engine draws it. Row 0 is the top one.</summary>
sealed class Pixels(int width, int height)
{
    const int LargestSide = 8192;

    readonly Color32[] _colors = new Color32[width * height];

    public int Width => width;
    public int Height => height;

    /// <summary>
    /// Returns a reference, so callers can also assign through it. Keep x below the width: x =
    /// Width would mean the first pixel of the next row.
    /// </summary>
    public ref Color32 this[int x, int y] => ref _colors[y * width + x];

    SKImageInfo Info => new(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul);

    public static Pixels Decode(byte[] file, string name)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data) ?? throw new FormatException($"{name} is no PNG, JPEG or WebP");
        // Comes before the array is made, from the size that the file's header states. The largest
        // picture takes 8192 × 8192 × 4 bytes, or 256 MiB.
        CheckSize(name, codec.Info.Width, codec.Info.Height);
        var pixels = new Pixels(codec.Info.Width, codec.Info.Height);
        // Asking for Info makes the codec convert other formats. A file that ends too early counts
        // as damaged too, as only Success passes.
        if (codec.GetPixels(pixels.Info, out var bytes) != SKCodecResult.Success) throw new FormatException($"{name} is damaged");
        bytes.CopyTo(MemoryMarshal.AsBytes(pixels._colors.AsSpan()));
        return pixels;
    }

    public static void CheckSize(string name, int width, int height)
    {
        if (width is < 1 or > LargestSide || height is < 1 or > LargestSide)
            throw new FormatException($"{name} is {width} by {height} pixels, but each side must be from 1 to {LargestSide}");
    }

    public static Pixels From(SKBitmap bitmap)
    {
        var pixels = new Pixels(bitmap.Width, bitmap.Height);
        var colors = bitmap.Pixels;
        for (var i = 0; i < colors.Length; i++)
            pixels._colors[i] = new Color32(colors[i].Red, colors[i].Green, colors[i].Blue, colors[i].Alpha);
        return pixels;
    }

    /// <summary>
    /// Gives each clear pixel the colour of its most opaque neighbour. Filtering would otherwise blend black into the edges of shapes.
    /// </summary>
    public void SpreadColors()
    {
        for (var y = 0; y < height; y++)
        {
            for (var x = 0; x < width; x++)
            {
                if (this[x, y].A != 0) continue;
                // Starts at alpha 0, so clear neighbours never win, not even those coloured a
                // moment ago. Colours thus spread by one pixel only, and a pixel among clear ones
                // becomes clear black.
                Color32 best = default;
                for (var ny = Math.Max(y - 1, 0); ny <= Math.Min(y + 1, height - 1); ny++)
                    for (var nx = Math.Max(x - 1, 0); nx <= Math.Min(x + 1, width - 1); nx++)
                        if (this[nx, ny].A > best.A) best = this[nx, ny];
                this[x, y] = new Color32(best.R, best.G, best.B, 0);
            }
        }
    }

    public byte[] ToPng()
    {
        using var image = SKImage.FromPixelCopy(Info, MemoryMarshal.AsBytes(_colors.AsSpan()));
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }
}
