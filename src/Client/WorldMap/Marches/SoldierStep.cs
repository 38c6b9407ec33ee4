using System.Numerics;
using Engine;

namespace Client.WorldMap.Marches;

/// <summary>How a soldier catches up with its place in the formation.</summary>
static class SoldierStep
{
    /// <summary>Speed factors for a soldier who is a little behind, and for one who is far behind.</summary>
    public const float Brisk = 1.8f, Running = 5;

    /// <summary>The height is ignored.</summary>
    public static bool IsAt(Vector3 position, Vector3 place, float scale = 1) =>
        MathF.Abs(position.X - place.X) < 0.001f * scale && MathF.Abs(position.Z - place.Z) < 0.001f * scale;

    /// <param name="stride">The step's length at plain speed.</param>
    /// <param name="scale">Divides the squared distance before it is judged.</param>
    /// <param name="slowest">The speed factor of a soldier who keeps up.</param>
    public static Vector3 Take(Vector3 position, Vector3 place, float stride, float scale = 1, float slowest = 1)
    {
        double behind = Vector3.DistanceSquared(position, place) / scale;
        var speed = slowest;
        if (behind >= 0.01) speed = Running;
        else if (behind > 0.0001) speed = Brisk;
        return Maths.MoveTowards(position, place, stride * speed);
    }
}
