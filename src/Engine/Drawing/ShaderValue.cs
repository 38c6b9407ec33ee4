using System.Numerics;

namespace Engine.Drawing;

/// <summary>What a shader reads under one name: a vector, whose x is the number if it is one, or a texture.</summary>
public readonly record struct ShaderValue(Vector4 Vector, Texture? Texture = null)
{
    public float Float => Vector.X;
    public Color Color => new(Vector.X, Vector.Y, Vector.Z, Vector.W);
}
