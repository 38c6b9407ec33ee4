namespace Engine.Drawing;

/// <summary>The inputs of vertex shaders; the number is their location.</summary>
public enum VertexSlot : byte { Position, Normal, Tangent, Color, Uv, Uv1, Uv2, Uv3, Joints, Weights }

public enum VertexNumber : byte
{
    Float,
    /// <summary>0 to 255, read as 0 to 1.</summary>
    NormalByte,
    /// <summary>A whole number, read as one.</summary>
    Short,
}

/// <summary>Where a value lies in a buffer of vertices: the first in bytes from its start, the next after stride bytes each.</summary>
public readonly record struct VertexPart(VertexSlot Slot, VertexNumber Number, int Count, int Offset, int Stride);
