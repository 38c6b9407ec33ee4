using Client.Common;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI.Meshes;

namespace ZorvGame;

/// <summary>Swaps the shaders that came with a bundle for the client's own of the same names. Inactive objects are included.</summary>
static class LocalShaders
{
    public static void UseInGraphics(SceneObject root)
    {
        foreach (var graphic in new Each<Graphic>(root.Transform, Reach.All)) Use(graphic.Material);
    }

    public static void UseInRenderers(SceneObject root)
    {
        foreach (var renderer in new Each<Renderer>(root.Transform, Reach.All))
            foreach (var material in renderer.SharedMaterials) Use(material);
    }

    static void Use(Material? material)
    {
        if (material != null && Shader.Find(material.Shader.Name) is { } local) material.Shader = local;
    }
}
