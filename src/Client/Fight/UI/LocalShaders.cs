using Engine.Drawing;
using Engine.Objects;
using Engine.UI.Meshes;

namespace ZorvGame;

/// <summary>Swaps the shaders that came with a bundle for the client's own of the same names. Inactive objects are included.</summary>
static class LocalShaders
{
    public static void UseInGraphics(SceneObject root)
    {
        List<Graphic> graphics = [];
        root.GetAllBelow(graphics, activeOnly: false);
        foreach (var graphic in graphics) Use(graphic.Material);
    }

    public static void UseInRenderers(SceneObject root)
    {
        List<Renderer> renderers = [];
        root.GetAllBelow(renderers, activeOnly: false);
        foreach (var material in renderers.SelectMany(renderer => renderer.SharedMaterials)) Use(material);
    }

    static void Use(Material? material)
    {
        if (material != null && Shader.Find(material.Shader.Name) is { } local) material.Shader = local;
    }
}
