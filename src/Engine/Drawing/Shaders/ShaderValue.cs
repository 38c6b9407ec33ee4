using System.Numerics;

namespace Engine.Drawing.Shaders;

/// <summary>The value of a shader property: a vector, a float in the vector's x, or a texture.</summary>
public readonly record struct ShaderValue(Vector4 Vector, Texture? Texture = null)
{
    public float Float => Vector.X;
    public Color Color => new(Vector.X, Vector.Y, Vector.Z, Vector.W);
}
