using System.Numerics;
using Engine;
using Packer.Pictures;

namespace Packer.Town;

/// <summary>
/// The picture from which the town's ground shader draws. It holds smooth fields, not colours, so that shores and roads
/// stay sharp at any zoom: red is the share of water around a place, green that of road, and blue the lightness of the
/// grass. Edges lie where a share is one half.
/// </summary>
static class GroundPicture
{
    /// <summary>
    /// How far the picture reaches from the map's middle, in units. The ground's shader and model have the same number. The camera looks
    /// through the haze at a slant, and must not see the ground's edge there.
    /// </summary>
    public const float Reach = 50;

    const int PixelsPerUnit = 4, Size = (int)(2 * Reach * PixelsPerUnit);

    public static Pixels Make(TownMap map)
    {
        var terrain = new Terrain[Size * Size];
        for (var i = 0; i < terrain.Length; i++) terrain[i] = TerrainAt(map, PlaceOf(i));
        float[] water = Share(Terrain.Water, blur: 0.9f), road = Share(Terrain.Road, blur: 0.42f), woods = Share(Terrain.Tree, blur: 1);

        var picture = new Pixels(Size, Size);
        for (var i = 0; i < terrain.Length; i++)
        {
            var place = PlaceOf(i);
            var lightness = 0.52f + 0.75f * Wobble(place, 5.5f) + 0.3f * Wobble(place, 1.9f) - 0.45f * woods[i];
            picture[i % Size, Size - 1 - i / Size] = new Color(water[i], road[i] * (1 + 0.45f * Wobble(place, 1.1f)), lightness);
        }
        return picture;

        float[] Share(Terrain kind, float blur) => Blurred(Blurred(Array.ConvertAll(terrain, found => found == kind ? 1f : 0), blur), blur);
    }

    /// <summary>Beyond the map, the rivers and roads of its edge wind on, and woods grow in patches.</summary>
    public static Terrain TerrainAt(TownMap map, Vector2 place)
    {
        var beyond = Vector2.Max(Vector2.Abs(place - TownMap.Middle) - TownMap.Middle, Vector2.Zero);
        var (x, z) = TownMap.CellAt(place + 3 * new Vector2(1 - MathF.Cos(beyond.Y / 4), MathF.Cos(beyond.X / 5) - 1));
        var terrain = map.Ground[x, z];
        if (beyond == Vector2.Zero || terrain is Terrain.Water or Terrain.Road) return terrain;
        return Wobble(place, 8) > -0.04f ? Terrain.Tree : Terrain.Grass;
    }

    /// <summary>Smooth noise from about -0.5 to 0.5, whose hills are this many units wide.</summary>
    public static float Wobble(Vector2 place, float width) => Noise.Perlin(place.X / width + 40.3f, place.Y / width + 71.7f) - 0.5f;

    static Vector2 PlaceOf(int index) =>
        TownMap.Middle - new Vector2(Reach) + new Vector2(index % Size + 0.5f, index / Size + 0.5f) / PixelsPerUnit;

    /// <summary>A Gaussian blur along the rows. The result is transposed, so two calls blur both ways.</summary>
    static float[] Blurred(float[] field, float units)
    {
        var radius = (int)(3 * units * PixelsPerUnit);
        var weights = Enumerable.Range(-radius, 2 * radius + 1)
            .Select(k => MathF.Exp(-MathF.Pow(k / (units * PixelsPerUnit), 2) / 2))
            .ToArray();
        var total = weights.Sum();
        var result = new float[field.Length];
        for (var row = 0; row < Size; row++)
            for (var column = 0; column < Size; column++)
            {
                var sum = 0f;
                for (var k = 0; k < weights.Length; k++)
                    sum += weights[k] * field[row * Size + Math.Clamp(column + k - radius, 0, Size - 1)];
                result[column * Size + row] = sum / total;
            }
        return result;
    }
}
