using System.Numerics;
using Packer.Pictures;
using SkiaSharp;
using static Client.WorldMap.Cells.ZVMapUtil;

namespace Packer.Maps;

/// <summary>
/// Draws woods, mountains and towns onto the picture for the far view: the same sprites, at the same places, as the script "world.cells"
/// stands on the map in the middle zone, so that nothing jumps when the camera passes from one to the other. Camps change hands, so the
/// script "world.sites" shows them.
/// </summary>
sealed class SignPainter(SKCanvas canvas, Func<string, string> fileOf) : IDisposable
{
    /// <summary>Every how many cells something may stand; the pitch of the middle zone.</summary>
    const int Pitch = 3;

    /// <summary>Cells for each pixel of a sprite that isn't scaled.</summary>
    const float CellsPerPixel = 0.1f;

    /// <summary>
    /// Sprites stand upright, while the far camera sees the ground from a slant. So the picture shows them a little taller.
    /// </summary>
    const float Stretch = 1.12f;

    /// <summary>Where a sprite's foot is, as a share of its height from the top.</summary>
    const float Foot = 0.9f;

    /// <summary>For each kind of land: the share of samples with a sprite, its size, and the sprites to choose from.</summary>
    static readonly Dictionary<LandKind, (float Share, float Size, string[] Names)> s_growth = new()
    {
        [LandKind.Meadow] = (0.03f, 0.25f, ["oak", "lime"]),
        [LandKind.Wood] = (0.8f, 0.36f, ["grove", "grove", "grove", "grove", "grove", "autumn_grove"]),
        [LandKind.PineWood] = (0.85f, 0.36f, ["pinewood"]),
        [LandKind.Rocks] = (0.3f, 0.36f, ["crag", "boulder"]),
        [LandKind.Mountain] = (0.25f, 0.6f, ["peak", "crag"]),
    };

    readonly Dictionary<string, SKImage> _sprites = [];

    public void Dispose()
    {
        foreach (var sprite in _sprites.Values) sprite.Dispose();
    }

    /// <summary>From north to south, so that the nearer ones cover those behind.</summary>
    public void Draw(Land land)
    {
        for (var y = (WorldMapSizeY - 1) / Pitch * Pitch; y >= 0; y -= Pitch)
        {
            for (var x = 0; x < WorldMapSizeX; x += Pitch)
            {
                var dice = Dice(x, y);
                var point = new Vector2(x + dice[1] * Pitch, y + dice[2] * Pitch);
                var cell = new Vector2(MathF.Floor(point.X) + 0.5f, MathF.Floor(point.Y) + 0.5f);
                if (!s_growth.TryGetValue(land.KindAt(cell), out var growth) || dice[0] >= growth.Share) continue;
                Draw(growth.Names[(int)(dice[3] * growth.Names.Length)], point, growth.Size * (0.8f + 0.4f * dice[0] / growth.Share));
            }
        }
        foreach (var town in land.Towns.Skip(1)) Draw("town", town, 0.75f);
        Draw("home", land.Towns[0], 0.8f);
    }

    /// <summary>The script's dice for a sample: four numbers from 0 to 1.</summary>
    static float[] Dice(int x, int y)
    {
        const ulong spread = 0x2545F4914F6CDD1D;
        var bits = unchecked(((ulong)x * 73856093 ^ (ulong)y * 19349663) * spread);
        bits = unchecked((bits ^ bits >> 32) * spread);
        return [(bits >> 56) / 256f, (bits >> 48 & 255) / 256f, (bits >> 40 & 255) / 256f, (bits >> 32 & 255) / 256f];
    }

    void Draw(string name, Vector2 foot, float size)
    {
        if (!_sprites.TryGetValue(name, out var sprite))
        {
            sprite = SKImage.FromEncodedData(SvgPicture.Make(fileOf(name)));
            _sprites[name] = sprite;
        }
        var width = sprite.Width * CellsPerPixel * size;
        var height = sprite.Height * CellsPerPixel * size * Stretch;
        var place = SKRect.Create(foot.X - width / 2, WorldMapSizeY - foot.Y - height * Foot, width, height);
        canvas.DrawImage(sprite, place, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
    }
}
