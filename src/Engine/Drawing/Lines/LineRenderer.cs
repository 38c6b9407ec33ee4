/*
 * Keeps its points in a buffer that can be longer than the point count, and turns them into the
 * world-space Path that the base class measures and paints. Changes to points or settings only
 * mark the path as dirty; the next UpdatePath rebuilds it.
 */
using System.Numerics;
using Engine.Objects;

namespace Engine.Drawing.Lines;

/// <summary>Draws a strip through given points.</summary>
public sealed class LineRenderer : StripRenderer
{
    Vector3[] _points = [];
    int _count;
    bool _isDirty;
    int _worldVersion;

    /// <summary>A copy of all points.</summary>
    [Setting]
    public Vector3[] Points
    {
        get => _points[.._count];
        set => SetPoints(value);
    }

    /// <summary>When false, the points are in the object's space.</summary>
    [Setting]
    public bool InWorld
    {
        get;
        set
        {
            field = value;
            _isDirty = true;
        }
    } = true;

    /// <summary>Joins the last point to the first.</summary>
    [Setting]
    public bool Loops
    {
        get;
        set
        {
            field = value;
            _isDirty = true;
        }
    }

    /// <summary>Added points lie at the origin.</summary>
    public int PointCount
    {
        get => _count;
        set
        {
            ArgumentOutOfRangeException.ThrowIfNegative(value);
            if (value > _points.Length) Array.Resize(ref _points, Math.Max(value, _points.Length * 2));
            // Shrinking leaves old points in the buffer, so growing from 2 to 5 must zero slots 2
            // to 4.
            if (value > _count) Array.Clear(_points, _count, value - _count);
            _count = value;
            _isDirty = true;
        }
    }

    /// <summary>
    /// The span ends at the count, so an index into the spare slots throws.
    /// </summary>
    public Vector3 GetPoint(int index) => _points.AsSpan(0, _count)[index];

    /// <summary>Replaces all points.</summary>
    public void SetPoints(ReadOnlySpan<Vector3> points)
    {
        // This must come first: it makes room for the copy and marks the path as dirty.
        PointCount = points.Length;
        points.CopyTo(_points);
    }

    private protected override bool IsClosed => Loops && Path.Count > 2;

    private protected override void UpdatePath()
    {
        var world = InWorld ? Matrix4x4.Identity : Transform.World;
        // Movement of the object matters only to points in its own space.
        if (!_isDirty && (InWorld || _worldVersion == Transform.WorldVersion)) return;
        _isDirty = false;
        _worldVersion = Transform.WorldVersion;
        Path.Clear();
        foreach (var point in _points.AsSpan(0, _count)) Append(Vector3.Transform(point, world));
        // Append drops this point if the path already ends where it began.
        if (Loops && Path.Count > 2) Append(Path[0].Position);
    }
}
