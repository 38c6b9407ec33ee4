using Engine.Drawing;
using Engine.Drawing.Painting;

namespace Engine.UI;

/// <summary>One cached draw call of a CanvasBlock, or the place at which a nested canvas is drawn.</summary>
struct CanvasBatch
{
    public Canvas? Nested;
    public Look Look;
    public int FirstIndex, IndexCount;

    /// <summary>The material's shader when the batch was built; how graphics were batched depends on it.</summary>
    public Shader? Shader;

    /// <summary>Whether an asset changed in a way that the graphics using it aren't told of.</summary>
    public readonly bool IsOutdated =>
        Nested is null
            && (Look.Material.IsDestroyed || !ReferenceEquals(Look.Material.Shader, Shader) || Look.Texture is { IsDestroyed: true });
}
