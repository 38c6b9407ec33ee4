using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.Drawing.Skinning;

/// <summary>The four bones that move a vertex, and how much each does; the weights add up to 1.</summary>
[StructLayout(LayoutKind.Sequential)]
public record struct BoneWeights(ushort Bone0, ushort Bone1, ushort Bone2, ushort Bone3, Vector4 Weights)
{
    public readonly int Bone(int index) => index switch { 0 => Bone0, 1 => Bone1, 2 => Bone2, _ => Bone3 };
}
