using Engine.Drawing;
using Engine.Drawing.Skinning;
using Engine.Objects;

namespace Client.Presentation.Props;

/// <summary>Gives the dragon's materials their built-in shaders. A call returns false if the renderer or the shader is missing.</summary>
static class ShaderUtil
{
    public static bool FixDragonModel(Transform? trans) => Fix<SkinnedRenderer>(trans, "Shader/Dragon-shader/Dragon-meterials05");

    public static bool FixDragonFence(Transform? trans) => Fix<MeshRenderer>(trans, "Shader/Dragon-shader/Dragon-scene01");

    static bool Fix<T>(Transform? trans, string path) where T : Renderer
    {
        // A renderer without a material draws with the standard one, which all such renderers share.
        if (trans == null || trans.SceneObject.GetBelow<T>() is not { HasMaterial: true } renderer
            || BuiltIn.Load<Shader>(path) is not { } shader) return false;
        renderer.SharedMaterial!.Shader = shader;
        return true;
    }
}
