/*
 * Keeps running totals that go on growing over frames until a caller sets them back to zero.
 */
using Engine.Drawing.Painting;

namespace Benchmarks;

/// <summary>Draws nothing, and counts draw calls and uploaded geometry.</summary>
sealed class CountingGpu : NoGpu, IGpu
{
    public int Draws { get; set; }
    public int Bytes { get; set; }

    /// <summary>
    /// Implementing these calls explicitly requires IGpu in the class's own base list, beside
    /// NoGpu.
    /// </summary>
    void IGpu.Draw(int geometry, int firstIndex, int indexCount) => Draws++;

    void IGpu.WriteGeometry(int geometry, ReadOnlySpan<VertexPart> layout, ReadOnlySpan<byte> vertices, ReadOnlySpan<int> indices, bool changesOften) =>
        Bytes += vertices.Length + indices.Length * sizeof(int);
}
