using System.Numerics;
using Engine;
using Packer.Making;
using Packer.Pictures;
using SkiaSharp;
using static Client.WorldMap.Cells.ZVMapUtil;
using static Packer.Maps.Land;

namespace Packer.Maps;

/// <summary>
/// Paints the pictures of a world map's ground from NAME.land.json, which names the map's recipe: { "map": "../1.world.json" }.
/// NAME_soil and NAME_fields have a pixel for each cell, and the ground's shader draws sharp shapes from them. NAME is the finished
/// picture for the far view, and NAME_small that for the mini-map.
/// </summary>
static class LandPainter
{
    public const string Ending = ".land.json";

    /// <summary>The finished picture's pixels for each cell.</summary>
    const int Zoom = 2;

    sealed record Source(string Map);

    static readonly Color s_grass = Hex("#7fb069"), s_lightGrass = Hex("#9cc476"), s_darkGrass = Hex("#6a9a55"), s_field = Hex("#c2c673"),
        s_woodland = Hex("#578f52"),
        s_earth = Hex("#c9a66b"), s_sand = Hex("#e6d3a3"), s_stone = Hex("#a9ada3"), s_water = Hex("#4aa3c7"), s_shallows = Hex("#86d0da");

    public static void Make(Job job)
    {
        var map = job.Uses(RecipeFile.Read<Source>(job.Source).Map);
        var land = SourceErrors.Naming(map, () => new Land(map));
        var soil = Paint(point => Soil(land, point));
        job.Write(job.Stem + "_soil.png", soil.ToPng());

        // Red is the distance from water, from -4 to 4 cells; green that from a road, up to 4 cells; blue is the height.
        job.Write(job.Stem + "_fields.png",
            Paint(point => new Color(Math.Clamp(land.Water[point] / 8 + 0.5f, 0, 1), Math.Min(land.Roads[point] / 4, 1),
                land.Height(point))).ToPng());

        using var picture = Finish(land, soil);
        using var half = Halve(picture);
        using var small = Halve(half);
        job.Write(job.Stem + ".png", Pixels.From(picture).ToPng());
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

    static SKBitmap Finish(Land land, Pixels soil)
    {
        using var flat = SKImage.FromEncodedData(Paint(point =>
        {
            var color = Color.Lerp(soil[(int)point.X, WorldMapSizeY - 1 - (int)point.Y], s_sand, 1 - Ramp(land.Water[point], 0.6f, 2.2f));
            color = Color.Lerp(color, Color.Lerp(s_water, s_shallows, Ramp(land.Water[point], -2.5f, 0.5f)),
                1 - Ramp(land.Water[point], -0.3f, 0.7f));
            color = Color.Lerp(color, s_sand, 1 - Ramp(land.Roads[point], 0.2f, 1.3f));
            var isBorder = land.ProvinceAt(point) != land.ProvinceAt(point + Vector2.One)
                || land.ProvinceAt(point) != land.ProvinceAt(point + new Vector2(1, -1));
            return isBorder ? Color.Lerp(color, Color.White, 0.4f) : color;
        }).ToPng());

        var picture = new SKBitmap(WorldMapSizeX * Zoom, WorldMapSizeY * Zoom);
        using var canvas = new SKCanvas(picture);
        canvas.DrawImage(flat, picture.Info.Rect, new SKSamplingOptions(SKCubicResampler.Mitchell));
        canvas.Scale(Zoom);
        DrawSigns(canvas, land);
        return picture;
    }

    /// <summary>Little trees, mountains and houses, from north to south, so that the nearer ones cover those behind.</summary>
    static void DrawSigns(SKCanvas canvas, Land land)
    {
        using var paint = new SKPaint { IsAntialias = true };
        var dice = new Random(1);
        for (var y = WorldMapSizeY - 4; y > 0; y -= 4)
        {
            for (var x = 2 + y % 8 / 2; x < WorldMapSizeX - 3; x += 5)
            {
                var (point, chance) = (new Vector2(x + dice.NextSingle() * 3 - 1.5f, y + dice.NextSingle() * 2), dice.NextSingle());
                var kind = land.KindAt(point);
                if (kind == LandKind.Wood) Tree(point, chance < 0.06f ? "#eca03f" : chance < 0.5f ? "#6aab4d" : "#83bb55");
                else if (kind == LandKind.PineWood) Peak(point, 2.3f, 6, "#4a9262", "#2f6b52");
                else if (kind == LandKind.Rocks && chance < 0.2f) Peak(point, 3.5f, 3.5f, "#c3c8c9", "#89939d");
                else if (kind == LandKind.Mountain && chance < 0.22f) Mountain(point, 5 + 30 * chance * land.Height(point));
            }
        }
        foreach (var camp in land.Camps) Peak(camp - Vector2.UnitY * 2, 3.4f, 5.5f, "#f6ecd2", "#922f33");
        foreach (var town in land.Towns)
        {
            canvas.DrawRect(town.X - 2.6f, WorldMapSizeY - town.Y - 1, 5.2f, 4, Fill("#f2e6cf"));
            Peak(town + Vector2.UnitY * 0.8f, 3.8f, 4, "#d96548", "#ad4533");
        }

        SKPaint Fill(string color)
        {
            paint.Color = SKColor.Parse(color);
            return paint;
        }

        void Tree(Vector2 foot, string color)
        {
            canvas.DrawCircle(foot.X + 0.5f, WorldMapSizeY - foot.Y - 1, 2.5f, Fill("#3f7a4c"));
            canvas.DrawCircle(foot.X, WorldMapSizeY - foot.Y - 1.8f, 2.2f, Fill(color));
        }

        void Mountain(Vector2 foot, float size)
        {
            Peak(foot, size, size * 1.2f, "#c3c8c9", "#7d8893");
            if (size > 8) Peak(foot + Vector2.UnitY * size * 0.78f, size * 0.35f, size * 0.42f, "#ffffff", "#d3e0ea");
        }

        void Peak(Vector2 foot, float radius, float height, string lit, string shaded)
        {
            foreach (var (side, color) in new[] { (-radius, lit), (radius, shaded) })
            {
                var y = WorldMapSizeY - foot.Y;
                using var outline = new SKPathBuilder();
                outline.AddPoly([new(foot.X, y - height), new(foot.X + side, y), new(foot.X + radius * 0.15f, y + radius * 0.25f)]);
                using var path = outline.Detach();
                canvas.DrawPath(path, Fill(color));
            }
        }
    }

    static SKBitmap Halve(SKBitmap picture) =>
        picture.Resize(new SKSizeI(picture.Width / 2, picture.Height / 2), new SKSamplingOptions(SKFilterMode.Linear));

    static Color Hex(string text) => Color.TryParse(text, out var color) ? color : throw new ArgumentException(text);
}
