using System.Numerics;
using Engine;
using Packer.Making;
using Packer.Pictures;
using SkiaSharp;
using static Client.WorldMap.Cells.ZVMapUtil;
using static Packer.Maps.Land;

namespace Packer.Maps;

/// <summary>
/// Paints the pictures of a world map's ground from NAME.land.json, which names the map's recipe: { "map": "../1.world.json", "signs":
/// "../worldmap.atlas" }. NAME_soil and NAME_fields have a pixel for each cell, and the ground's shader draws sharp shapes from them. NAME
/// is the finished picture for the far view, and NAME_small that for the mini-map.
/// </summary>
static class LandPainter
{
    public const string Ending = ".land.json";

    /// <summary>The finished picture's pixels for each cell. The far view begins where a cell is about as large on the screen.</summary>
    const int Zoom = 4;

    const int Quality = 84;

    /// <param name="Map">The map's recipe.</param>
    /// <param name="Signs">The folder with the pictures of what stands on the map.</param>
    sealed record Source(string Map, string Signs);

    static readonly Color s_grass = Hex("#7fb069"), s_lightGrass = Hex("#9cc476"), s_darkGrass = Hex("#6a9a55"), s_field = Hex("#c2c673"),
        s_woodland = Hex("#578f52"),
        s_earth = Hex("#c9a66b"), s_sand = Hex("#e6d4a3"), s_stone = Hex("#a9ada3"), s_water = Hex("#4aa3c7"), s_shallows = Hex("#80ccd9"),
        s_foam = Hex("#f2faff"), s_road = Hex("#d9ba80"), s_roadside = Hex("#b89e66");

    public static void Make(Job job)
    {
        var source = RecipeFile.Read<Source>(job.Source);
        var map = job.Uses(source.Map);
        var land = SourceErrors.Naming(map, () => new Land(map));
        var soil = Paint(point => Soil(land, point));
        job.Write(job.Stem + "_soil.png", soil.ToPng());

        // Red is the distance from water, from -4 to 4 cells; green that from a road, up to 4 cells; blue is the height.
        var fields = Paint(point =>
        {
            var water = Math.Clamp(land.Water[point] / 8 + 0.5f, 0, 1);
            var road = Math.Min(land.Roads[point] / 4, 1);
            return new Color(water, road, land.Height(point));
        });
        job.Write(job.Stem + "_fields.png", fields.ToPng());

        using var picture = Finish(land, soil, source.Signs, job);
        using var half = Halve(picture);
        using var quarter = Halve(half);
        using var small = Halve(quarter);
        using var file = picture.Encode(SKEncodedImageFormat.Webp, Quality);
        job.Write(job.Stem + ".webp", file.ToArray());
        job.Write(job.Stem + "_small.png", Pixels.From(small).ToPng());
        GroundPatterns.Write(job);
    }

    static Pixels Paint(Func<Vector2, Color> colorAt)
    {
        var pixels = new Pixels(WorldMapSizeX, WorldMapSizeY);
        for (var y = 0; y < WorldMapSizeY; y++)
            for (var x = 0; x < WorldMapSizeX; x++) pixels[x, WorldMapSizeY - 1 - y] = colorAt(new Vector2(x + 0.5f, y + 0.5f));
        return pixels;
    }

    static Color Soil(Land land, Vector2 point)
    {
        var height = land.Height(point);
        var color = Color.Lerp(s_darkGrass, s_grass, Ramp(land.Wave(point, 19, 20), 0.25f, 0.45f));
        color = Color.Lerp(color, s_lightGrass, Ramp(land.Wave(point, 55, 21), 0.42f, 0.66f));
        color = Color.Lerp(color, s_field, 0.7f * Ramp(land.Wave(point, 120, 22), 0.52f, 0.72f));
        color = Color.Lerp(color, s_woodland, Ramp(land.Forest(point), 0.47f, 0.54f));
        color = Color.Lerp(color, s_stone, Ramp(height, 0.3f, 0.6f));
        return Color.Lerp(color, s_earth, 0.55f * land.Trodden(point));
    }

    /// <summary>
    /// The ground in the colours of the ground's shader, with the borders of the provinces and all that stands on the map.
    /// </summary>
    static SKBitmap Finish(Land land, Pixels soil, string signs, Job job)
    {
        using var cells = SKBitmap.Decode(soil.ToPng());
        using var enlarged = cells.Resize(new SKSizeI(WorldMapSizeX * Zoom, WorldMapSizeY * Zoom),
            new SKSamplingOptions(SKCubicResampler.Mitchell));
        var pixels = Pixels.From(enlarged);
        Parallel.For(0, pixels.Height, y =>
        {
            for (var x = 0; x < pixels.Width; x++)
            {
                var point = new Vector2(x + 0.5f, pixels.Height - y - 0.5f) / Zoom;
                Color color = pixels[x, y];
                var shore = land.Water.Between(point);
                var road = land.Roads.Between(point);
                color = Color.Lerp(color, s_sand, Below(shore, 1));
                color = Color.Lerp(color, Color.Lerp(s_roadside, s_road, Below(road, 0.75f)), Below(road, 1) * Below(-shore, 0));
                color = Color.Lerp(color, Color.Lerp(s_water, s_shallows, Ramp(shore, -2.2f, 0.2f)), Below(shore, 0));
                pixels[x, y] = Color.Lerp(color, s_foam, Below(shore, 0.1f) * Below(-shore, 0.3f));
            }
        });

        var picture = SKBitmap.Decode(pixels.ToPng());
        using var canvas = new SKCanvas(picture);
        canvas.Scale(Zoom);
        DrawBorders(canvas, land);
        using var painter = new SignPainter(canvas, name => job.Uses(Path.Combine(signs, name + ".svg")));
        painter.Draw(land);
        return picture;
    }

    /// <summary>1 below the edge and 0 above it, smoothed over one pixel.</summary>
    static float Below(float value, float edge) => Math.Clamp((edge - value) * Zoom + 0.5f, 0, 1);

    /// <summary>Dots, which nobody takes for a road.</summary>
    static void DrawBorders(SKCanvas canvas, Land land)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = SKColor.Parse("#a0f7ecd0") };
        for (var y = 0; y < WorldMapSizeY; y++)
        {
            for (var x = 0; x < WorldMapSizeX; x++)
            {
                var point = new Vector2(x, y);
                if ((x + 2 * y) % 5 != 0 || land.Water[point] < 0) continue;
                var province = land.ProvinceAt(point);
                if (province != land.ProvinceAt(point + Vector2.One) || province != land.ProvinceAt(point + new Vector2(1, -1)))
                    canvas.DrawCircle(x, WorldMapSizeY - y, 0.55f, paint);
            }
        }
    }

    static SKBitmap Halve(SKBitmap picture) =>
        picture.Resize(new SKSizeI(picture.Width / 2, picture.Height / 2), new SKSamplingOptions(SKFilterMode.Linear));

    static Color Hex(string text) => Color.TryParse(text, out var color) ? color : throw new ArgumentException(text);
}
