using System.Numerics;
using static Client.WorldMap.Cells.ZVMapUtil;

namespace Packer.Maps;

/// <summary>
/// For each cell of the map, the distance in cells to the nearest edge of some lines, up to a limit. It is negative inside a line.
/// </summary>
sealed class DistanceField
{
    readonly float[] _distances = new float[WorldMapSizeX * WorldMapSizeY];
    readonly float _limit;

    public DistanceField(float limit)
    {
        _limit = limit;
        Array.Fill(_distances, limit);
    }

    public float this[int x, int y] => _distances[y * WorldMapSizeX + x];

    public float this[Vector2 point] =>
        this[Math.Clamp((int)point.X, 0, WorldMapSizeX - 1), Math.Clamp((int)point.Y, 0, WorldMapSizeY - 1)];

    /// <summary>The distance at a point between the middles of four cells.</summary>
    public float Between(Vector2 point)
    {
        point = Vector2.Clamp(point - new Vector2(0.5f), Vector2.Zero, new Vector2(WorldMapSizeX - 1.001f, WorldMapSizeY - 1.001f));
        var x = (int)point.X;
        var y = (int)point.Y;
        var across = point.X - x;
        var along = point.Y - y;
        return float.Lerp(float.Lerp(this[x, y], this[x + 1, y], across), float.Lerp(this[x, y + 1], this[x + 1, y + 1], across), along);
    }

    public void AddLine(Vector2 from, Vector2 to, float radius)
    {
        var way = to - from;
        var reach = new Vector2(_limit + radius);
        var min = Vector2.Max(Vector2.Min(from, to) - reach, Vector2.Zero);
        var max = Vector2.Min(Vector2.Max(from, to) + reach, new Vector2(WorldMapSizeX, WorldMapSizeY));
        for (var y = (int)min.Y; y < max.Y; y++)
        {
            for (var x = (int)min.X; x < max.X; x++)
            {
                var point = new Vector2(x + 0.5f, y + 0.5f);
                var share = Math.Clamp(Vector2.Dot(point - from, way) / Math.Max(way.LengthSquared(), 1e-6f), 0, 1);
                ref var distance = ref _distances[y * WorldMapSizeX + x];
                distance = Math.Min(distance, Vector2.Distance(point, from + way * share) - radius);
            }
        }
    }
}
