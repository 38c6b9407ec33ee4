namespace Engine.Drawing.Painting;

/// <summary>The inputs of vertex shaders; the number is their location.</summary>
public enum VertexSlot : byte { Position, Normal, Tangent, Color, Uv, Uv1, Uv2, Uv3, Joints, Weights }

public enum VertexNumber : byte
{
    Float,
    /// <summary>0 to 255, read as 0 to 1.</summary>
    NormalByte,
    /// <summary>An unsigned 16-bit integer, not normalised.</summary>
    Short,
}

/// <summary>An attribute in a vertex buffer. Offset and Stride are in bytes.</summary>
public readonly record struct VertexPart(VertexSlot Slot, VertexNumber Number, int Count, int Offset, int Stride);
