using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Drawing.Painting;
using Engine.Objects;

namespace Engine.Drawing.Lines;

/// <summary>Draws a strip along a list of points. Each of its materials draws the whole strip. u runs along it and v across.</summary>
public abstract class StripRenderer : Renderer
{
    /// <summary>A mitred corner reaches at most this many half widths from its point.</summary>
    const float LongestMitre = 2.5f;

    [Setting] public float StartWidth { get; set; } = 1;
    [Setting] public float EndWidth { get; set; } = 1;
    [Setting] public float WidthMultiplier { get; set; } = 1;

    /// <summary>The colours by length, from 0 to 1. Setting copies the keys; the gradient that is read may be changed in place.</summary>
    [Setting]
    public Gradient Gradient
    {
        get;
        set => field.CopyFrom(value);
    } = new((0, Color.White), (1, Color.White));

    /// <summary>The gradient's first colour key and alpha key.</summary>
    [Setting] public Color StartColor { get => Gradient.StartColor; set => Gradient.StartColor = value; }

    /// <summary>The gradient's last colour key and alpha key.</summary>
    [Setting] public Color EndColor { get => Gradient.EndColor; set => Gradient.EndColor = value; }

    /// <summary>When true, u is the distance from the start in world units. Otherwise it runs from 0 to 1.</summary>
    [Setting] public bool RepeatsTexture { get; set; }

    /// <summary>
    /// The normal of the plane in which the strip lies, in the object's space: [0, 1, 0] lays it on the ground. Zero faces the camera.
    /// </summary>
    [Setting] public Vector3 Normal { get; set; }

    /// <summary>The centre line, as of the last UpdatePath.</summary>
    private protected List<StripPoint> Path { get; } = [];

    /// <summary>Whether the path's last point is its first one again.</summary>
    private protected virtual bool IsClosed => false;

    private protected abstract void UpdatePath();

    /// <summary>Appends a point. A repeated point is dropped, and one that continues a straight line replaces the last.</summary>
    private protected void Append(Vector3 point)
    {
        if (Path.Count == 0)
        {
            Path.Add(new StripPoint(point, 0));
            return;
        }
        var step = point - Path[^1].Position;
        if (step.LengthSquared() < 1e-10f) return;
        if (Path.Count > 1)
        {
            var before = Path[^1].Position - Path[^2].Position;
            // The last point lies less than a thousandth of a unit beside the line from its predecessor to the new point.
            if (Vector3.Dot(before, step) > 0 && Vector3.Cross(before, step).LengthSquared() < 1e-8f * (before + step).LengthSquared())
                Path.RemoveAt(Path.Count - 1);
        }
        Path.Add(new StripPoint(point, Path[^1].Distance + Vector3.Distance(point, Path[^1].Position)));
    }

    public override Bounds Bounds
    {
        get
        {
            UpdatePath();
            if (Path.Count == 0) return new Bounds(Transform.Position, default);
            Vector3 min = Path[0].Position, max = min;
            foreach (var point in Path)
            {
                min = Vector3.Min(min, point.Position);
                max = Vector3.Max(max, point.Position);
            }
            var margin = new Vector3(MathF.Abs(MathF.Max(StartWidth, EndWidth) * WidthMultiplier) / 2 * LongestMitre);
            return Bounds.FromEdges(min - margin, max + margin);
        }
    }

    internal override int PartCount => Path.Count > 1 ? MaterialCount : 0;

    internal override void Paint(Painter painter, int part)
    {
        var look = LookOf(part);
        var path = CollectionsMarshal.AsSpan(Path);
        var length = path[^1].Distance;
        var side = SideAt(path, 0, painter.Camera);
        for (var i = 1; i < path.Length; i++)
        {
            var from = path[i - 1];
            var to = path[i];
            var nextSide = SideAt(path, i, painter.Camera);
            var first = from.Distance / length;
            var last = to.Distance / length;
            // The segment is cut at every key of the gradient, so that a key has its effect exactly at its place.
            for (var start = first; start < last;)
            {
                var end = MathF.Min(Gradient.KeyAfter(start), last);
                var corners = painter.Quad(look);
                var endColor = Gradient.Evaluate(end);
                (corners[0], corners[1]) = Across(start, Gradient.IsStepped ? endColor : Gradient.Evaluate(start));
                (corners[3], corners[2]) = Across(end, endColor);
                start = end;
            }
            side = nextSide;

            (Vertex, Vertex) Across(float at, Color32 color)
            {
                var share = (at - first) / (last - first);
                var centre = Vector3.Lerp(from.Position, to.Position, share);
                var half = Vector3.Lerp(side, nextSide, share) * (float.Lerp(StartWidth, EndWidth, at) * WidthMultiplier / 2);
                var u = RepeatsTexture ? at * length : at;
                return (new Vertex(centre - half, color, new Vector2(u, 0)), new Vertex(centre + half, color, new Vector2(u, 1)));
            }
        }
    }

    /// <summary>The vector from a point to the strip's left edge for a width of 2. At a corner it is mitred.</summary>
    Vector3 SideAt(ReadOnlySpan<StripPoint> path, int index, Camera camera)
    {
        var at = path[index].Position;
        Vector3 normal;
        if (Normal != Vector3.Zero) normal = Transform.DirectionToWorld(Normal);
        else normal = camera.Orthographic ? -camera.Transform.Forward : camera.Transform.Position - at;

        var before = Vector3.Zero;
        if (index > 0) before = at - path[index - 1].Position;
        else if (IsClosed) before = at - path[^2].Position;
        var after = Vector3.Zero;
        if (index < path.Length - 1) after = path[index + 1].Position - at;
        else if (IsClosed) after = path[1].Position - at;
        Vector3 a = Unit(Vector3.Cross(before, normal)), b = Unit(Vector3.Cross(after, normal));
        var mitre = Unit(a + b);
        if (mitre == Vector3.Zero) return a;
        return mitre / MathF.Max(Vector3.Dot(mitre, a == Vector3.Zero ? b : a), 1 / LongestMitre);

        static Vector3 Unit(Vector3 v) => v.LengthSquared() > 1e-14f ? Vector3.Normalize(v) : Vector3.Zero;
    }
}
