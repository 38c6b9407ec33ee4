using System.Numerics;
using Engine;

namespace Packer.Models;

/// <summary>Copies of a shape. Each is the one before, turned about the origin and then moved.</summary>
sealed record Repetition(int Count, float[]? Step = null, float[]? Turn = null)
{
    public IEnumerable<Matrix4x4> Places()
    {
        var step = Maths.Compose(Numbers.Point(Step, "step"), Maths.FromEuler(Numbers.Point(Turn, "turn")), Vector3.One);
        var place = Matrix4x4.Identity;
        for (var i = 0; i < Count; i++, place *= step) yield return place;
    }
}
