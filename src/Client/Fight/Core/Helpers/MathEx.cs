using System.Numerics;
using Client.Common.Containers;

namespace ZorvGame;

/// <summary>
/// Float geometry for the battle camera, and a pool of two-dimensional arrays. Float results differ between machines, so the battle logic
/// must not use this class. Main thread only.
/// </summary>
static class MathEx
{
    static readonly Dictionary<(Type Element, int Rows, int Columns), Stack<Array>> s_spareArrays = [];

    /// <summary>Gives a cleared array. It reuses a released one of that type and size if there is one.</summary>
    public static void NewArray<T>(int rows, int columns, out T[,] array) =>
        array = s_spareArrays.TryGetValue((typeof(T), rows, columns), out var spares) && spares.TryPop(out var spare)
            ? (T[,])spare
            : new T[rows, columns];

    /// <summary>The caller must not use the array afterwards.</summary>
    public static void ReleaseArray<T>(T[,] array)
    {
        var spares = s_spareArrays.GetOrCreate((typeof(T), array.GetLength(0), array.GetLength(1)));
        Array.Clear(array);
        if (!spares.Contains(array)) spares.Push(array);
    }

    public static void Rotate(ref Vector2 v, float radians)
    {
        (var sin, var cos) = MathF.SinCos(radians);
        v = new Vector2(cos * v.X - sin * v.Y, sin * v.X + cos * v.Y);
    }
}
