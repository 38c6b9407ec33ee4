using System.Numerics;
using Engine;
using Packer.Making;
using Packer.Pictures;

namespace Packer.Maps;

/// <summary>The seamless tiles that the map's shaders repeat: patches of grass, bumps for three levels of detail, and clouds.</summary>
static class GroundPatterns
{
    const int Side = 256;

    /// <summary>The puffs of cloud along each side of the tile.</summary>
    const int Puffs = 9;

    public static void Write(Job job)
    {
        var patches = Waves(seed: 1, shortest: 7);
        Write("patches", point => new Vector3(0.5f + patches(point).Z));
        for (var level = 1; level <= 3; level++)
        {
            var bumps = Waves(seed: 1 + level, shortest: 5);
            Write("bumps_" + level, point => new Vector3(bumps(point).AsVector2() / 30 + new Vector2(0.5f), 1));
        }

        var dice = new Random(5);
        var puffs = new Vector3[Puffs * Puffs];
        for (var i = 0; i < puffs.Length; i++)
            puffs[i] = new Vector3(i % Puffs + dice.NextSingle(), i / Puffs + dice.NextSingle(), 0.75f + 0.4f * dice.NextSingle());
        Write("clouds", point => Cloud(puffs, point * Puffs));

        void Write(string name, Func<Vector2, Vector3> colorAt)
        {
            var pixels = new Pixels(Side, Side);
            for (var i = 0; i < Side * Side; i++)
            {
                var color = Vector3.Clamp(colorAt(new Vector2(i % Side, i / Side) / Side), Vector3.Zero, Vector3.One);
                pixels[i % Side, Side - 1 - i / Side] = new Color(color.X, color.Y, color.Z);
            }
            job.Write(name + ".png", pixels.ToPng());
        }
    }

    /// <summary>
    /// A sum of waves that each fit a whole number of times into the tile. It gives the slope in x and y, and the height in z.
    /// </summary>
    static Func<Vector2, Vector3> Waves(int seed, int shortest)
    {
        var dice = new Random(seed);
        var waves = new (Vector2 Count, float Phase)[24];
        foreach (ref var wave in waves.AsSpan())
        {
            wave.Count = new Vector2(dice.Next(-shortest, shortest + 1), dice.Next(1, shortest + 1));
            wave.Phase = dice.NextSingle() * MathF.Tau;
        }
        return point =>
        {
            var sum = Vector3.Zero;
            foreach (var (count, phase) in waves)
            {
                var (sin, cos) = MathF.SinCos(Vector2.Dot(count, point) * MathF.Tau + phase);
                sum += new Vector3(count * MathF.Tau * cos, sin) * 0.045f;
            }
            return sum;
        };
    }

    /// <summary>Balls that melt into each other. Red is their height, and green how much sun they get.</summary>
    static Vector3 Cloud(Vector3[] puffs, Vector2 point)
    {
        var sum = Vector2.Zero;
        var weights = 1e-6f;
        foreach (var puff in puffs)
        {
            var offset = point - puff.AsVector2();
            offset = (offset - Vector2.Round(offset / Puffs) * Puffs) / puff.Z;
            var height = (1 - offset.LengthSquared()) * puff.Z;
            if (height < -0.5f) continue;
            var weight = MathF.Exp(10 * height);
            sum += new Vector2(height, 0.55f + Vector2.Dot(offset, new Vector2(-0.3f, 0.55f))) * weight;
            weights += weight;
        }
        return new Vector3(sum / weights / new Vector2(1.15f, 1), 0);
    }
}
