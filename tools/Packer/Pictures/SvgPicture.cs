using System.Xml;
using Packer.Making;
using SkiaSharp;
using Svg.Skia;

namespace Packer.Pictures;

/// <summary>Draws an SVG file to a PNG of the size that the file states.</summary>
public static class SvgPicture
{
    const int Deepest = 200;

    /// <summary>A mistake is a FormatException that names the file.</summary>
    public static byte[] Make(string path) => SourceErrors.Naming(path, () => Draw(path));

    static byte[] Draw(string path)
    {
        using var svg = new SKSvg();
        var picture = Load(svg, path) ?? throw new FormatException("it holds no picture");
        var width = (int)MathF.Ceiling(picture.CullRect.Width);
        var height = (int)MathF.Ceiling(picture.CullRect.Height);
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
            Check(path);
            return svg.Load(path);
        }
        catch (Exception error) when (error is not (IOException or UnauthorizedAccessException))
        {
            throw new FormatException($"it is no sound SVG: {error.Message}", error);
        }
    }

    /// <summary>
    /// Refuses references to other files, whose changes the cache wouldn't notice, and nesting that would take minutes to draw.
    /// </summary>
    static void Check(string path)
    {
        using var file = File.OpenRead(path);
        using var xml = XmlReader.Create(file, new XmlReaderSettings { DtdProcessing = DtdProcessing.Parse, XmlResolver = null });
        while (xml.Read())
        {
            if (xml.NodeType != XmlNodeType.Element) continue;
            var line = ((IXmlLineInfo)xml).LineNumber;
            if (xml.Depth > Deepest) throw new FormatException($"line {line}: elements are nested more than {Deepest} deep");
            var target = xml.LocalName == "a" ? null : xml["href"] ?? xml["href", "http://www.w3.org/1999/xlink"];
            if (target is [not '#', ..] && !target.StartsWith("data:", StringComparison.Ordinal))
                throw new FormatException($"line {line}: '{target}' lies outside the file; embed it");
        }
    }
}
