using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Engine.Content;
using Packer.Making;

namespace Packer.Pictures;

/// <summary>
/// Packs the pictures of a folder NAME.atlas into one page, NAME.atlas.png, and writes their list, NAME.atlas.json.
/// A sprite is named like its picture; a PICTURE.sprite.json beside it gives "Border", "Pivot" and "PixelsPerUnit".
/// </summary>
static class AtlasMaker
{
    const string Details = ".sprite.json";
    const int LargestSide = 4096;

    /// <summary>Each picture's edge is repeated this many pixels outwards, so that filtering never reaches a neighbour.</summary>
    const int Rim = 2;

    static readonly string[] s_details = ["Border", "Pivot", "PixelsPerUnit"];

    public static void Make(Job job)
    {
        var files = job.Files();
        var details = files.Where(file => file.Name.EndsWith(Details, StringComparison.Ordinal))
            .ToDictionary(file => file.Name[..^Details.Length]);
        var pictures = Decode(files.Except(details.Values));
        if (details.Keys.Except(pictures.Select(picture => picture.Path)).FirstOrDefault() is { } lonely)
            throw new FormatException($"{lonely}{Details} has no picture beside it");

        var page = MakePage(pictures);
        var parts = new JsonArray();
        foreach (var picture in pictures)
        {
            var part = PartOf(picture, page);
            if (details.TryGetValue(picture.Path, out var file)) AddDetails(part, file);
            parts.Add(part);
        }
        job.Write(job.Stem + ".atlas.png", page.ToPng());
        job.Write(job.Stem + ".atlas.json",
            Encoding.UTF8.GetBytes(new JsonObject { ["Page"] = job.Stem + ".atlas", ["Parts"] = parts }.ToJsonString()));
    }

    public static List<Picture> Decode(IEnumerable<MadeFile> files) =>
        [.. files.Select(file => new Picture(Path.ChangeExtension(file.Name, null), Pixels.Decode(file.Read(), file.Name)))];

    /// <summary>Draws the pictures onto a page, and gives each its place there.</summary>
    public static Pixels MakePage(List<Picture> pictures)
    {
        if (pictures.Count == 0) throw new FormatException("the atlas holds no picture");
        if (pictures.GroupBy(picture => picture.Name).FirstOrDefault(same => same.Count() > 1) is { } twins)
            throw new FormatException($"two pictures are named \"{twins.Key}\"");
        var page = Arrange(pictures);
        foreach (var picture in pictures) Draw(picture, page);
        return page;
    }

    /// <summary>A picture's entry in the atlas's list.</summary>
    public static JsonObject PartOf(Picture picture, Pixels page) => new()
    {
        ["Name"] = picture.Name,
        ["Rect"] = new JsonArray(picture.X, page.Height - picture.Y - picture.Pixels.Height, picture.Pixels.Width, picture.Pixels.Height),
    };

    /// <summary>
    /// Lays the pictures out in rows, tallest first, on the narrowest page that is no higher than wide. Returns the empty page.
    /// </summary>
    static Pixels Arrange(List<Picture> pictures)
    {
        var sorted = pictures.OrderByDescending(picture => picture.Pixels.Height).ToArray();
        for (var width = 64; width <= LargestSide; width *= 2)
        {
            if (sorted.Any(picture => picture.Pixels.Width + 2 * Rim > width)) continue;
            int x = 0, top = 0, bottom = 0;
            foreach (var picture in sorted)
            {
                if (x + picture.Pixels.Width + 2 * Rim > width)
                {
                    x = 0;
                    top = bottom;
                }
                picture.X = x + Rim;
                picture.Y = top + Rim;
                x += picture.Pixels.Width + 2 * Rim;
                bottom = Math.Max(bottom, top + picture.Pixels.Height + 2 * Rim);
            }
            if (bottom <= width) return new Pixels(width, bottom);
        }
        throw new FormatException($"the pictures don't fit on one page of {LargestSide} by {LargestSide}; split the atlas");
    }

    static void Draw(Picture picture, Pixels page)
    {
        var source = picture.Pixels;
        for (var y = -Rim; y < source.Height + Rim; y++)
            for (var x = -Rim; x < source.Width + Rim; x++)
                page[picture.X + x, picture.Y + y] = source[Math.Clamp(x, 0, source.Width - 1), Math.Clamp(y, 0, source.Height - 1)];
    }

    static void AddDetails(JsonObject part, MadeFile file)
    {
        using var json = SourceErrors.Naming(file.Source, () => DataFile.Parse(file.Read()));
        if (json.RootElement.ValueKind != JsonValueKind.Object) throw new FormatException($"{file.Name} needs an object, {{ }}");
        foreach (var member in json.RootElement.EnumerateObject())
        {
            part[member.Name] = s_details.Contains(member.Name) ? JsonSerializer.SerializeToNode(member.Value)
                : throw new FormatException($"{file.Name} can't have \"{member.Name}\" in an atlas, only {string.Join(", ", s_details)}");
        }
    }

    /// <param name="Path">Below the atlas's folder, without ending.</param>
    public sealed record Picture(string Path, Pixels Pixels)
    {
        public string Name => System.IO.Path.GetFileName(Path);

        // The upper left corner on the page.
        public int X { get; set; }
        public int Y { get; set; }
    }
}
