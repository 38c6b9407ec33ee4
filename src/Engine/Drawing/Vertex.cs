/*
 * Pairs the vertex struct with a table of where each field lies in it, so that the two must change
 * together.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Drawing.Painting;

namespace Engine.Drawing;

/// <summary>A vertex of batched geometry.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex(Vector3 position, Color32 color, Vector2 uv, Vector2 uv1 = default)
{
    public Vector3 Position = position;
    public Color32 Color = color;
    public Vector2 Uv = uv;
    public Vector2 Uv1 = uv1;

    /// <summary>
    /// Offsets follow the field order: 12 bytes of position, 4 of colour, then 8 for each uv, which
    /// makes 32.
    /// </summary>
    internal static readonly VertexPart[] Layout =
    [
        new(VertexSlot.Position, VertexNumber.Float, 3, 0, 32),
        new(VertexSlot.Color, VertexNumber.NormalByte, 4, 12, 32),
        new(VertexSlot.Uv, VertexNumber.Float, 2, 16, 32),
        new(VertexSlot.Uv1, VertexNumber.Float, 2, 24, 32),
    ];
}
