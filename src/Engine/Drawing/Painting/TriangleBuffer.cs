using System.Runtime.InteropServices;

namespace Engine.Drawing.Painting;

/// <summary>Collects vertices and indices in memory until they are uploaded together.</summary>
sealed class TriangleBuffer
{
    Vertex[] _vertices = new Vertex[4096];
    int[] _indices = new int[6144];
    int _vertexCount;

    public int IndexCount { get; private set; }

    /// <summary>
    /// Returns the new vertices for the caller to fill, valid until the next call. The indices count from the first of them.
    /// </summary>
    public Span<Vertex> Add(int vertexCount, ReadOnlySpan<int> indices)
    {
        var first = _vertexCount;
        _vertexCount += vertexCount;
        if (_vertexCount > _vertices.Length) Array.Resize(ref _vertices, Math.Max(_vertexCount, _vertices.Length * 2));
        if (IndexCount + indices.Length > _indices.Length)
            Array.Resize(ref _indices, Math.Max(IndexCount + indices.Length, _indices.Length * 2));
        var target = _indices.AsSpan(IndexCount, indices.Length);
        for (var i = 0; i < indices.Length; i++) target[i] = indices[i] + first;
        IndexCount += indices.Length;
        return _vertices.AsSpan(first, vertexCount);
    }

    /// <summary>Replaces the geometry's content.</summary>
    public void Upload(int geometry) =>
        Graphics.Gpu.WriteGeometry(geometry, Vertex.Layout, MemoryMarshal.AsBytes(_vertices.AsSpan(0, _vertexCount)),
            _indices.AsSpan(0, IndexCount), changesOften: true);

    public void Clear()
    {
        _vertexCount = 0;
        IndexCount = 0;
    }
}
