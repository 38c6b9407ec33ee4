using Packer.Making;
using SkiaSharp;
using Svg.Skia;

namespace Packer.Pictures;

/// <summary>Draws an SVG file to a PNG of the size that the file states.</summary>
public static class SvgPicture
{
    /// <summary>A mistake is a FormatException that names the file.</summary>
    public static byte[] Make(string path) => SourceErrors.Naming(path, () => Draw(path));

    static byte[] Draw(string path)
    {
        using var svg = new SKSvg();
        var picture = Load(svg, path) ?? throw new FormatException("it holds no picture");
        var (width, height) = ((int)MathF.Ceiling(picture.CullRect.Width), (int)MathF.Ceiling(picture.CullRect.Height));
        Pixels.CheckSize("it", width, height);
        using var bitmap = new SKBitmap(width, height);
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear();
            canvas.DrawPicture(picture);
        }
        var drawn = Pixels.From(bitmap);
        drawn.SpreadColors();
        return drawn.ToPng();
    }

    static SKPicture? Load(SKSvg svg, string path)
    {
        try
        {
            return svg.Load(path);
        }
        catch (Exception error) when (error is not IOException)
        {
            throw new FormatException($"it is no sound SVG: {error.Message}", error);
        }
    }
}
