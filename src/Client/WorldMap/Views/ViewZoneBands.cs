using System.Numerics;
using Client.Common;
using Engine;

namespace Client.WorldMap.Views;

/// <summary>
/// The outline of a view zone as four bands: left, right, top, bottom. Both side bands extend to the right of their edges.
/// </summary>
static class ViewZoneBands
{
    public const int CornerCount = 16;

    /// <summary>Writes four corners for each band.</summary>
    public static void Make(Span<Vector3> corners, Vector3 topLeft, Vector3 botLeft, Vector3 topRight, Vector3 botRight, float width)
    {
        var (acrossLeft, downLeft) = Side(topLeft, botLeft, width);
        var (acrossRight, downRight) = Side(topRight, botRight, width);
        ReadOnlySpan<Vector3> bands =
        [
            topLeft, topLeft + acrossLeft, botLeft + acrossLeft, botLeft,
            topRight, topRight + acrossRight, botRight + acrossRight, botRight,
            topLeft, topRight, topRight + downRight, topLeft + downLeft,
            botLeft - downLeft, botRight - downRight, botRight, botLeft,
        ];
        bands.CopyTo(corners);
    }

    /// <summary>The offsets that give a band its width at one side of the zone. The more the side leans, the longer they must be.</summary>
    static (Vector3 Across, Vector3 Down) Side(Vector3 top, Vector3 bottom, float width)
    {
        var down = (bottom - top).NormalizedOrZero();
        var step = width / MathF.Cos(down.Angle(-Vector3.UnitY) * Maths.DegreesToRadians);
        return (new Vector3(step, 0, 0), down * step);
    }
}
