using System.Numerics;
using Engine;
using Engine.Particles;

namespace Packer.Models;

/// <summary>Copies of a shape at random places, each turned about y. The same seed gives the same places.</summary>
/// <param name="Area">A polygon of [x, z] points, or two opposite corners of a rectangle.</param>
/// <param name="Size">The least and the greatest scale.</param>
/// <param name="Gap">The least distance between two copies.</param>
sealed record Scattering(int Count, int Seed, float[][] Area, float[]? Size = null, float Gap = 0)
{
    public List<Matrix4x4> Places()
    {
        var area = Numbers.Pairs(Area, "area", 2);
        var min = area.Aggregate(Vector2.Min);
        var max = area.Aggregate(Vector2.Max);
        var sizes = Size switch
        {
            null => 1,
            [var least, var greatest] => new MinMax(least, greatest),
            _ => throw new FormatException("a scatter's size needs [least, greatest]"),
        };
        var dice = new Dice(Seed);
        var places = new List<Matrix4x4>();
        for (var tries = 0; places.Count < Count; tries++)
        {
            if (tries > 200 * Count)
                throw new FormatException($"only {places.Count} of {Count} copies fit into the area; lower the count or the gap");
            var point = min + (max - min) * new Vector2(dice.Next(), dice.Next());
            var at = new Vector3(point.X, 0, point.Y);
            if (area.Count > 2 && !Outlines.Contains(area, point) || places.Exists(other => Vector3.Distance(other.Translation, at) < Gap))
                continue;
            places.Add(Maths.Compose(at, Maths.FromEuler(new Vector3(0, dice.Next() * 360, 0)), new Vector3(dice.Next(sizes))));
        }
        return places;
    }
}
