using System.Numerics;

namespace Engine.UI.Meshes;

/// <summary>
/// A vertex of a graphic's mesh, in local space. Shaders get only position, colour, Uv0 and Uv1; the other members exist for mesh
/// modifiers.
/// </summary>
public record struct UIVertex(Vector3 Position, Color32 Color, Vector2 Uv0, Vector2 Uv1 = default)
{
    public Vector3 Normal { get; set; } = new(0, 0, -1);
    public Vector4 Tangent { get; set; } = new(1, 0, 0, -1);
    public Vector2 Uv2 { get; set; }
    public Vector2 Uv3 { get; set; }

    public static UIVertex Default => new(default, new Color32(255, 255, 255), default);
}
