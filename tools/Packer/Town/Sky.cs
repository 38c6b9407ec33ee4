using System.Numerics;
using Engine;
using Packer.Models;

namespace Packer.Town;

/// <summary>The two meshes above the town: the clouds over its fogged areas, and the haze in which the land ends.</summary>
static class Sky
{
    /// <summary>The haze begins and is complete at these distances from the map's middle.</summary>
    public const float HazeStart = 21, HazeEnd = 42;

    const float HazeHeight = 4.5f, CloudHeight = 1.5f, CloudGap = 1.75f;

    /// <summary>
    /// A quad for each puff of cloud, with all corners in the puff's middle; the fog's shader spreads them out. Their
    /// marks are the corner's direction, the radius and a random number. They are sorted from north to south, which is
    /// from far to near for the town's camera.
    /// </summary>
    public static IEnumerable<Face> Clouds(TownMap map)
    {
        const int reach = (int)(HazeEnd / CloudGap);
        var puffs =
            from row in Enumerable.Range(-reach, 2 * reach)
            from column in Enumerable.Range(-reach, 2 * reach)
            let place = TownMap.Middle
                + CloudGap * new Vector2(column + 0.45f * Numbers.Jitter(row, column, 0), row + 0.45f * Numbers.Jitter(row, column, 1))
            let cell = TownMap.CellAt(place)
            where map.Areas[cell.X, cell.Z] != 0 && Vector2.Distance(place, TownMap.Middle) < HazeEnd - 4
            orderby place.Y - place.X / 2 descending
            let middle = new Vector3(place.X, CloudHeight + 0.5f * Numbers.Jitter(row, column, 2), place.Y)
            select (Middle: middle, Radius: 1.95f + 0.55f * Numbers.Jitter(row, column, 3), Seed: Numbers.Jitter(row, column, 4));
        Vector2[] directions = [new(-1, -1), new(-1, 1), new(1, 1), new(1, -1)];
        // A model can't be empty, so a map without fog gets one puff of no size.
        return puffs.DefaultIfEmpty().Select(puff =>
            new Face(
                [.. directions.Select(way =>
                    new Corner(puff.Middle) { Normal = Vector3.UnitY, Marks = new Vector4(way, puff.Radius, puff.Seed) })]));
    }

    /// <summary>Rings above the trees that grow opaque outwards. The last reaches further than the camera sees.</summary>
    public static IEnumerable<Face> Haze(Color color)
    {
        const int sides = 32, steps = 6;
        List<(float Radius, float Opacity)> rings =
            [.. Enumerable.Range(0, steps + 1).Select(i => (float)i / steps)
                .Select(t => (float.Lerp(HazeStart, HazeEnd, t), t * t * (3 - 2 * t))), (200, 1)];
        return from ring in Enumerable.Range(0, rings.Count - 1)
               from side in Enumerable.Range(0, sides)
               select new Face([At(ring, side), At(ring + 1, side), At(ring + 1, side + 1), At(ring, side + 1)]);

        Corner At(int ring, int side)
        {
            var place = TownMap.Middle + rings[ring].Radius * new Vector2(float.SinPi(2f * side / sides), float.CosPi(2f * side / sides));
            return new Corner(new Vector3(place.X, HazeHeight, place.Y))
            {
                Normal = Vector3.UnitY,
                Color = color.WithAlpha(rings[ring].Opacity),
            };
        }
    }
}
