namespace Engine.Drawing.Shaders;

public enum UniformKind : byte { Float, Vector2, Vector3, Vector4, Matrix, Integer, Texture }

/// <summary>A value that a compiled shader reads. Count is above 1 for arrays; textures have a unit each.</summary>
public readonly record struct Uniform(string Name, UniformKind Kind, int Count, int Location, int Unit);
