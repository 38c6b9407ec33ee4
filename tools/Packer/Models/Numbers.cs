using System.Numerics;

namespace Packer.Models;

/// <summary>Turns a recipe's lists of numbers into vectors. The name is for the error message.</summary>
static class Numbers
{
    /// <summary>A missing point is the origin.</summary>
    public static Vector3 Point(float[]? numbers, string name) => numbers switch
    {
        null => Vector3.Zero,
        [var x, var y, var z] => new(x, y, z),
        _ => throw new FormatException($"'{name}' needs [x, y, z]"),
    };

    /// <summary>A missing size is 1.</summary>
    public static Vector3 Size(float[]? numbers, string name) => numbers switch
    {
        null => Vector3.One,
        [var all] => new(all),
        [var across, var height] => new(across, height, across),
        [var x, var y, var z] => new(x, y, z),
        _ => throw new FormatException($"'{name}' needs one, two or three numbers"),
    };

    public static Vector2 Pair(float[] numbers, string name) => numbers switch
    {
        [var both] => new(both),
        [var x, var y] => new(x, y),
        _ => throw new FormatException($"'{name}' needs one or two numbers"),
    };

    public static List<Vector2> Pairs(float[][] points, string name, int least) =>
        points.Length >= least && points.All(point => point.Length == 2)
            ? [.. points.Select(point => new Vector2(point))]
            : throw new FormatException($"'{name}' needs at least {least} points of two numbers");

    /// <summary>A number from -1 to 1 that depends only on the arguments, on every machine.</summary>
    public static float Jitter(params ReadOnlySpan<int> keys)
    {
        var hash = 0x811C9DC5;
        foreach (var key in keys)
        {
            hash = (hash ^ (uint)key) * 0x9E3779B1;
            hash ^= hash >> 15;
        }
        return (hash * 0x85EBCA77 >> 8) / (float)(1 << 23) - 1;
    }
}
