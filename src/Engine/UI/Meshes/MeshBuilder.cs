using System.Numerics;
using Engine.Drawing;

namespace Engine.UI.Meshes;

/// <summary>
/// Collects a graphic's vertices and triangles while its mesh is built. A quad has the triangles (0, 1, 2) and (2, 3, 0).
/// </summary>
public sealed class MeshBuilder
{
    static int[] s_quads = [];

    Vertex[] _vertices = new Vertex[64];
    int[] _indices = new int[96];
    UIVertex[]? _whole;             // the attributes that Vertex lacks; null until one of them is set
    int _indexCount;

    public int Count { get; private set; }

    public UIVertex this[int index]
    {
        get
        {
            ref readonly var vertex = ref Vertices[index];
            return (_whole?[index] ?? UIVertex.Default) with
            {
                Position = vertex.Position,
                Color = vertex.Color,
                Uv0 = vertex.Uv,
                Uv1 = vertex.Uv1
            };
        }
    }

    /// <summary>The vertices, to be changed in place. Adding one makes the span invalid.</summary>
    public Span<Vertex> Vertices => _vertices.AsSpan(0, Count);
    internal ReadOnlySpan<int> Indices => _indices.AsSpan(0, _indexCount);

    public void Clear()
    {
        Count = 0;
        _indexCount = 0;
        _whole = null;
    }

    public void Add(in UIVertex vertex)
    {
        Grow(1)[0] = new Vertex(vertex.Position, vertex.Color, vertex.Uv0, vertex.Uv1);
        KeepRest(Count - 1, vertex);
    }

    public void Add(Vector3 position, Color32 color, Vector2 uv) => Grow(1)[0] = new Vertex(position, color, uv);

    public void AddTriangle(int a, int b, int c)
    {
        if (_indexCount + 3 > _indices.Length) Array.Resize(ref _indices, _indices.Length * 2);
        _indices[_indexCount] = a;
        _indices[_indexCount + 1] = b;
        _indices[_indexCount + 2] = c;
        _indexCount += 3;
    }

    public void AddQuad(ReadOnlySpan<UIVertex> corners)
    {
        var first = Count;
        for (var i = 0; i < 4; i++) Add(corners[i]);
        AddTriangle(first, first + 1, first + 2);
        AddTriangle(first + 2, first + 3, first);
    }

    /// <summary>Adds a quad with its corners in the order lower left, upper left, upper right, lower right.</summary>
    public void AddQuad(Vector2 min, Vector2 max, Color32 color, Vector2 uvMin, Vector2 uvMax)
    {
        var corners = AddQuads(1);
        corners[0] = new Vertex(new Vector3(min, 0), color, uvMin);
        corners[1] = new Vertex(new Vector3(min.X, max.Y, 0), color, new Vector2(uvMin.X, uvMax.Y));
        corners[2] = new Vertex(new Vector3(max, 0), color, uvMax);
        corners[3] = new Vertex(new Vector3(max.X, min.Y, 0), color, new Vector2(uvMax.X, uvMin.Y));
    }

    /// <summary>Adds quads and returns their vertices for the caller to fill.</summary>
    public Span<Vertex> AddQuads(int count)
    {
        if (_indexCount + count * 6 > _indices.Length) Array.Resize(ref _indices, Math.Max(_indexCount + count * 6, _indices.Length * 2));
        var indices = _indices.AsSpan(_indexCount, count * 6);
        QuadIndices(count).CopyTo(indices);
        if (Count > 0)
            foreach (ref var index in indices) index += Count;
        _indexCount += indices.Length;
        return Grow(count * 4);
    }

    /// <summary>Appends three vertices for each triangle to the list; a quad comes as 0, 1, 2, 2, 3, 0.</summary>
    public void GetStream(List<UIVertex> stream)
    {
        stream.EnsureCapacity(stream.Count + _indexCount);
        foreach (var index in Indices) stream.Add(this[index]);
    }

    /// <summary>Inserts a shifted, recoloured copy of the mesh for each direction, drawn in that order before the mesh itself.</summary>
    internal void CopyBeneath(ReadOnlySpan<Vector2> directions, Vector2 distance, Color32 color)
    {
        int count = Count, indexCount = _indexCount;
        Grow(count * directions.Length);
        if (_whole != null) Array.Resize(ref _whole, _vertices.Length);
        if (indexCount * (directions.Length + 1) > _indices.Length) Array.Resize(ref _indices, indexCount * (directions.Length + 1));
        _indexCount += indexCount * directions.Length;
        // The last copy is the mesh itself.
        for (var copy = directions.Length; copy >= 0; copy--)
        {
            var isSelf = copy == directions.Length;
            var shift = isSelf ? default : new Vector3(directions[copy] * distance, 0);
            for (var i = 0; i < count; i++)
            {
                var vertex = _vertices[i];
                vertex.Position += shift;
                if (!isSelf) vertex.Color = color with { A = (byte)(color.A * vertex.Color.A / 255) };
                _vertices[copy * count + i] = vertex;
                if (_whole != null) _whole[copy * count + i] = _whole[i];
            }
            for (var i = 0; i < indexCount; i++) _indices[copy * indexCount + i] = _indices[i] + copy * count;
        }
    }

    /// <summary>The indices of this many consecutive quads.</summary>
    internal static ReadOnlySpan<int> QuadIndices(int count)
    {
        if (s_quads.Length < count * 6)
        {
            var indices = new int[Math.Max(count * 6, Math.Max(600, s_quads.Length * 2))];
            for (var i = 0; i < indices.Length; i++) indices[i] = i / 6 * 4 + "012230"[i % 6] - '0';
            s_quads = indices;
        }
        return s_quads.AsSpan(0, count * 6);
    }

    Span<Vertex> Grow(int count)
    {
        Count += count;
        if (Count > _vertices.Length) Array.Resize(ref _vertices, Math.Max(Count, _vertices.Length * 2));
        return _vertices.AsSpan(Count - count, count);
    }

    void KeepRest(int index, in UIVertex vertex)
    {
        var normal = UIVertex.Default;
        if (_whole == null && vertex.Normal == normal.Normal && vertex.Tangent == normal.Tangent && vertex.Uv2 == default
            && vertex.Uv3 == default) return;
        var kept = _whole?.Length ?? 0;
        if (kept < _vertices.Length)
        {
            Array.Resize(ref _whole, _vertices.Length);
            _whole.AsSpan(kept).Fill(normal);
        }
        _whole![index] = vertex;
    }
}
