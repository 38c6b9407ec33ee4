using System.Numerics;

namespace Engine.Tweens;

/// <summary>A path flattened into straight pieces, so that it can be walked at an even speed.</summary>
sealed class TweenPath
{
    readonly List<Vector3> _corners;
    readonly float[] _distances;        // from the start to each corner

    /// <param name="resolution">The number of pieces for each curved segment.</param>
    public TweenPath(Vector3 start, Vector3[] points, PathKind kind, int resolution)
    {
        _corners = [start];
        var all = points.Length > 0 && kind != PathKind.CubicBezier && Maths.Same(start, points[0]) ? points : [start, .. points];
        if (kind == PathKind.Linear) _corners.AddRange(points);
        else if (kind == PathKind.CubicBezier)
        {
            for (var i = 0; i + 2 < points.Length; i += 3) AddCurve([_corners[^1], points[i + 1], points[i + 2], points[i]], resolution);
        }
        else
        {
            for (var i = 0; i + 1 < all.Length; i++)
            {
                var before = all[Math.Max(i - 1, 0)];
                var after = all[Math.Min(i + 2, all.Length - 1)];
                AddCurve([all[i], all[i] + (all[i + 1] - before) / 6, all[i + 1] - (after - all[i]) / 6, all[i + 1]], resolution);
            }
        }
        _distances = new float[_corners.Count];
        for (var i = 1; i < _distances.Length; i++) _distances[i] = _distances[i - 1] + Vector3.Distance(_corners[i - 1], _corners[i]);
    }

    /// <summary>The point at this share of the path's length, from 0 to 1.</summary>
    public Vector3 At(float share)
    {
        var distance = Math.Max(share, 0) * _distances[^1];
        var next = Keys.After(_distances, distance);
        if (next == _distances.Length) return _corners[^1];
        return Vector3.Lerp(_corners[next - 1], _corners[next],
            (distance - _distances[next - 1]) / (_distances[next] - _distances[next - 1]));
    }

    void AddCurve(ReadOnlySpan<Vector3> controls, int pieces)
    {
        for (var i = 1; i < pieces; i++) _corners.Add(Maths.Bezier(controls, (float)i / pieces));
        _corners.Add(controls[^1]);
    }
}
