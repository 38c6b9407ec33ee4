using System.Buffers;
using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Drawing.Painting;
using Engine.Drawing.Skinning;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>
/// Triangles in an object's local space; clockwise faces are front. Set the arrays, then call Upload, which validates them and shows
/// them from the next draw on. Only positions and triangles are required.
/// </summary>
public sealed class Mesh : Asset
{
    // Scratch space of Send, so that a mesh that changes in every frame makes no garbage.
    static readonly List<VertexPart> s_layout = [];
    static readonly ArrayBufferWriter<byte> s_data = new();

    readonly List<(int First, int Count)> _parts = [];
    IGpu? _home;
    int _geometry;
    bool _changed, _uvChanged, _colorsChanged;
    (int Offset, int Count) _sentUv, _sentColors;       // where they lie in the vertex buffer, in bytes, and how many there are

    public Vector3[] Positions { get; set; } = [];
    public Vector3[]? Normals { get; set; }
    public Vector4[]? Tangents { get; set; }
    public Color32[]? Colors { get; set; }
    public Vector2[]? Uv { get; set; }
    public Vector2[]? Uv1 { get; set; }
    public Vector2[]? Uv2 { get; set; }
    public Vector2[]? Uv3 { get; set; }

    /// <summary>The bones that move each vertex, and how much.</summary>
    public BoneWeights[]? Weights { get; set; }

    /// <summary>For each bone, the matrix from mesh space to bone space in the rest pose.</summary>
    public Matrix4x4[] BindPoses { get; set; } = [];

    /// <summary>Three vertex indices for each triangle.</summary>
    public int[] Triangles { get; set; } = [];

    public Bounds Bounds { get; private set; }

    /// <summary>For each bone, the bounds in bone space of the vertices that it moves; null if it moves none.</summary>
    internal Bounds?[] BoneBounds { get; private set; } = [];

    /// <summary>Index ranges that each have their own material. Empty means that the whole mesh is one part.</summary>
    public IReadOnlyList<(int First, int Count)> Parts => _parts;

    /// <summary>The indices of the soft dark patch under a model. They come after those of all parts.</summary>
    public (int First, int Count) Patch { get; set; }

    /// <summary>Tells the GPU that the mesh is uploaded often.</summary>
    public bool IsDynamic { get; set; }

    internal int PartCount => Math.Max(1, _parts.Count);

    /// <summary>An uploaded copy with arrays of its own.</summary>
    public Mesh Copy()
    {
        var copy = new Mesh
        {
            Name = Name, Positions = [.. Positions], Normals = Normals?[..], Tangents = Tangents?[..], Colors = Colors?[..],
            Uv = Uv?[..], Uv1 = Uv1?[..],
            Uv2 = Uv2?[..], Uv3 = Uv3?[..], Weights = Weights?[..], BindPoses = [.. BindPoses], Triangles = [.. Triangles], Patch = Patch,
        };
        copy.SetParts(_parts);
        copy.Upload();
        return copy;
    }

    /// <summary>Sets each vertex's normal to the average of its triangles' normals, weighted by area. Call Upload afterwards.</summary>
    public void ComputeNormals()
    {
        if (Normals?.Length != Positions.Length) Normals = new Vector3[Positions.Length];
        var normals = Normals;
        Array.Clear(normals);
        for (var i = 0; i + 2 < Triangles.Length; i += 3)
        {
            var corners = Triangles.AsSpan(i, 3);
            var normal = Vector3.Cross(Positions[corners[1]] - Positions[corners[0]], Positions[corners[2]] - Positions[corners[0]]);
            foreach (var corner in corners) normals[corner] += normal;
        }
        foreach (ref var normal in normals.AsSpan()) normal = normal.LengthSquared() > 0 ? Vector3.Normalize(normal) : Vector3.UnitY;
    }

    /// <summary>
    /// Replaces the mesh with one part and uploads it. The arrays only grow, so refilling allocates nothing: their unused ends
    /// repeat the first vertex and aren't drawn.
    /// </summary>
    public void Fill(ReadOnlySpan<Vector3> positions, ReadOnlySpan<int> triangles, ReadOnlySpan<Vector2> uv)
    {
        if (uv.Length != positions.Length)
            throw new ArgumentException($"Mesh '{Name}' has {positions.Length} positions but {uv.Length} texture coordinates");
        if (Positions.Length < positions.Length) Positions = new Vector3[positions.Length];
        if (Uv?.Length != Positions.Length) Uv = new Vector2[Positions.Length];
        if (Triangles.Length < triangles.Length) Triangles = new int[triangles.Length];

        positions.CopyTo(Positions);
        Positions.AsSpan(positions.Length).Fill(positions.IsEmpty ? default : positions[0]);
        uv.CopyTo(Uv);
        triangles.CopyTo(Triangles);
        Triangles.AsSpan(triangles.Length).Clear();
        _parts.Clear();
        _parts.Add((0, triangles.Length));
        Upload();
    }

    public void SetParts(IEnumerable<(int First, int Count)> parts)
    {
        _parts.Clear();
        _parts.AddRange(parts);
    }

    public void Upload()
    {
        Check(Normals, "normals");
        Check(Tangents, "tangents");
        Check(Colors, "colours");
        Check(Uv, "texture coordinates");
        Check(Uv1, "second texture coordinates");
        Check(Uv2, "third texture coordinates");
        Check(Uv3, "fourth texture coordinates");
        Check(Weights, "bone weights");
        foreach (var index in Triangles)
            if ((uint)index >= (uint)Positions.Length)
                throw new ArgumentException($"Mesh '{Name}' has a triangle with vertex {index}, but only {Positions.Length} vertices");
        Bounds = BoundsOf(Positions);
        BoneBounds = BindPoses.Length == 0 ? [] : new Bounds?[BindPoses.Length];
        for (var i = 0; i < (Weights?.Length ?? 0); i++)
            for (var k = 0; k < 4; k++) Extend(Weights![i].Bone(k), Weights[i].Weights[k], Positions[i]);
        _changed = true;
    }

    /// <summary>Like Upload, when only the values in Uv have changed. It sends nothing else and allocates nothing.</summary>
    public void UploadUv()
    {
        Check(Uv, "texture coordinates");
        if (Uv?.Length == _sentUv.Count) _uvChanged = true;
        else _changed = true;
    }

    /// <summary>The same for the values in Colors.</summary>
    public void UploadColors()
    {
        Check(Colors, "colours");
        if (Colors?.Length == _sentColors.Count) _colorsChanged = true;
        else _changed = true;
    }

    internal (int First, int Count) PartRange(int part)
    {
        if (part == PartCount) return Patch;
        return _parts.Count > 0 ? _parts[part] : (0, Triangles.Length - Patch.Count);
    }

    internal int Geometry
    {
        get
        {
            if (_home != Graphics.Gpu)
            {
                if (IsDestroyed) throw Destroyed();
                _home = Graphics.Gpu;
                _geometry = Graphics.Gpu.CreateGeometry();
                _changed = true;
            }
            if (_changed) Send();
            if (!_changed && _colorsChanged) _home!.WriteVertices(_geometry, _sentColors.Offset, MemoryMarshal.AsBytes(Colors.AsSpan()));
            if (!_changed && _uvChanged) _home!.WriteVertices(_geometry, _sentUv.Offset, MemoryMarshal.AsBytes(Uv.AsSpan()));
            _changed = false;
            _uvChanged = false;
            _colorsChanged = false;
            return _geometry;
        }
    }

    ~Mesh()
    {
        if (_home is { } home) Graphics.Abandon(home, home.DeleteGeometry, _geometry);
    }

    protected override void Free()
    {
        if (_home == Graphics.Gpu) _home.DeleteGeometry(_geometry);
        _home = null;
    }

    /// <summary>Uploads the attributes one after the other, not interleaved.</summary>
    void Send()
    {
        var layout = s_layout;
        var data = s_data;
        layout.Clear();
        data.ResetWrittenCount();
        Add(VertexSlot.Position, VertexNumber.Float, 3, Positions);
        Add(VertexSlot.Normal, VertexNumber.Float, 3, Normals);
        Add(VertexSlot.Tangent, VertexNumber.Float, 4, Tangents);
        _sentColors = (data.WrittenCount, Colors?.Length ?? 0);
        Add(VertexSlot.Color, VertexNumber.NormalByte, 4, Colors);
        _sentUv = (data.WrittenCount, Uv?.Length ?? 0);
        Add(VertexSlot.Uv, VertexNumber.Float, 2, Uv);
        Add(VertexSlot.Uv1, VertexNumber.Float, 2, Uv1);
        Add(VertexSlot.Uv2, VertexNumber.Float, 2, Uv2);
        Add(VertexSlot.Uv3, VertexNumber.Float, 2, Uv3);
        if (Weights != null)
        {
            var size = Marshal.SizeOf<BoneWeights>();
            layout.Add(new VertexPart(VertexSlot.Joints, VertexNumber.Short, 4, data.WrittenCount, size));
            layout.Add(new VertexPart(VertexSlot.Weights, VertexNumber.Float, 4, data.WrittenCount + 8, size));
            data.Write(MemoryMarshal.AsBytes(Weights.AsSpan()));
        }
        _home!.WriteGeometry(_geometry, CollectionsMarshal.AsSpan(layout), data.WrittenSpan, Triangles, IsDynamic);

        void Add<T>(VertexSlot slot, VertexNumber number, int count, T[]? values) where T : unmanaged
        {
            if (values == null) return;
            layout.Add(new VertexPart(slot, number, count, data.WrittenCount, Marshal.SizeOf<T>()));
            data.Write(MemoryMarshal.AsBytes(values.AsSpan()));
        }
    }

    void Check(Array? values, string what)
    {
        if (values != null && values.Length != Positions.Length)
            throw new ArgumentException($"Mesh '{Name}' has {Positions.Length} positions but {values.Length} {what}");
    }

    void Extend(int bone, float weight, Vector3 position)
    {
        if (weight == 0) return;
        if (bone >= BindPoses.Length)
            throw new ArgumentException($"Mesh '{Name}' has weights for bone {bone}, but only {BindPoses.Length} bones");
        var point = Vector3.Transform(position, BindPoses[bone]);
        BoneBounds[bone] = BoneBounds[bone]?.Including(point) ?? new Bounds(point, default);
    }

    static Bounds BoundsOf(Vector3[] points)
    {
        if (points.Length == 0) return default;
        Vector3 min = points[0], max = points[0];
        foreach (var point in points)
        {
            min = Vector3.Min(min, point);
            max = Vector3.Max(max, point);
        }
        return Bounds.FromEdges(min, max);
    }
}
