using Client.Common;
using Client.Resources.Pools;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI.Meshes;

namespace Client.UI.Facade;

// Assigning materials and swapping shaders.
static partial class ZVUINew
{
    /// <summary>Its renderers carry the shaders that may replace others.</summary>
    const string ShaderTemplate = "ui/prefab/0-10000-10000";

    /// <summary>The shaders that ReplaceShaderAndSetRenderQueue has met, by name.</summary>
    public static Dictionary<string, Shader> AlphaClipShaderDict = [];

    static readonly LatestLoads s_materialLoads = new();

    /// <summary>Forgets the loaded materials and shaders, so that a reload brings new ones.</summary>
    internal static void ForgetMaterials()
    {
        Font_CloseZTest = null;
        Texture_CloseZTest = null;
        UGUI_CloseZTest = null;
        AlphaClipShaderDict.Clear();
        GroundDetail.Forget();
    }

    /// <summary>Gives the material to the images and renderers that don't have its shader yet.</summary>
    public static void SetMaterial(Material? material, Transform? trans, bool include_children)
    {
        if (material == null) return;
        var reach = include_children ? Reach.Active : Reach.Self;
        foreach (var image in Each<Image>(trans, reach))
            if ((image.Material.OrNull() ?? Graphic.DefaultMaterial).Shader.Name != material.Shader.Name)
                image.Material = material;
        foreach (var renderer in Each<Renderer>(trans, reach))
            if (renderer.SharedMaterial!.Shader.Name != material.Shader.Name) renderer.Material = material;
    }

    /// <summary>Gives the material to the sprites whose material's name begins with old_mat_name.</summary>
    public static void SetMaterial(string old_mat_name, Material? material, Transform? trans, bool include_children)
    {
        if (material == null) return;
        foreach (var sprite in Each<SpriteRenderer>(trans, include_children ? Reach.Active : Reach.Self))
            if (sprite.SharedMaterial!.Name.StartsWith(old_mat_name, StringComparison.Ordinal)) sprite.Material = material;
    }

    /// <summary>Loads a material for the sprites that still have the default one.</summary>
    public static void SetMaterial(string mat_name, Transform? trans, string? path, bool include_children)
    {
        if (GetTarget(trans, path) is { } target)
            SetMaterial("Sprites-Default", ResMgr.GetMaterial(mat_name) as Material, target, include_children);
    }

    public static void SetShader(string shader_name, Transform? trans, string? path = null, bool include_children = false)
    {
        if (GetTarget(trans, path) is { } target && Shader.Find(shader_name) is { } shader)
            SetMaterial(new Material(shader) { Name = shader.Name }, target, include_children);
    }

    /// <summary>Swaps the shader in the renderers' own materials, where its name contains `name`.</summary>
    public static void ReplaceShader(Transform? trans, string name, string replaceShaderName, bool include_children)
    {
        foreach (var renderer in Each<Renderer>(trans, include_children ? Reach.All : Reach.Self))
            if (renderer.SharedMaterial!.Shader.Name.Contains(name, StringComparison.Ordinal)
                && Shader.Find(replaceShaderName) is { } shader) renderer.Material.Shader = shader;
    }

    /// <summary>
    /// Swaps the shader of exactly this name for one of AlphaClipShaderDict or of the shader template, and sets the queue.
    /// </summary>
    public static void ReplaceShaderAndSetRenderQueue(Transform? trans, string name, string replaceShaderName, int renderQueue,
        bool include_children) =>
        SwapShaders(trans, include_children, name,
            new ShaderSwap(replaceShaderName, renderQueue, AlphaClipShaderDict, MatchesParts: false));

    /// <summary>The same with the caller's dictionary, and a part of a name is enough. `path` has no effect.</summary>
    public static void ReplaceShaderAndSetRenderQueueWithDictAndPath(
        Transform? trans, string name, string replaceShaderName, int renderQueue, bool include_children,
        Dictionary<string, Shader> AlphaClipShaderDict, string? path = null) =>
        SwapShaders(trans, include_children, name, new ShaderSwap(replaceShaderName, renderQueue, AlphaClipShaderDict, MatchesParts: true));

    /// <summary>Loads a material for the image. An empty name restores the default one.</summary>
    public static void SetTextureMaterial(string? mat_name, Transform? trans, string? path = null)
    {
        if (Find<Image>(trans, path) is not { } image) return;
        if (string.IsNullOrEmpty(mat_name))
        {
            s_materialLoads.Cancel(image);
            image.Material = null;
        }
        else ResMgr.LoadObject(mat_name, AssignTo(image));
    }

    public static void SetTextureMaterialInstantiate(string mat_name, Transform? trans, string? path = null)
    {
        if (Find<Image>(trans, path) is { } image) ResMgr.LoadObjectInstantiate(mat_name, AssignTo(image));
    }

    public static void SetMeshRenderMaterial(Material? mat, Transform? trans, string? path = null) =>
        Find<MeshRenderer>(trans, path)?.Material = mat;

    /// <summary>If the material can't be loaded, the renderers lose theirs.</summary>
    public static void SetAllMeshRenderMaterial(string name, Transform? trans, string? path = null)
    {
        if (GetTarget(trans, path) is not { } target) return;
        var material = ResMgr.GetMaterial(name) as Material;
        foreach (var renderer in Each<MeshRenderer>(target, Reach.Active)) renderer.Material = material;
    }

    public static void GetAndSetMeshRenderMaterial(string abPath, string asset_name, Material? default_mat, Transform? trans,
        string? path = null) =>
        SetMeshRenderMaterial(ResMgr.GetMaterial(abPath, asset_name) as Material ?? default_mat, trans, path);

    static Callback<EngineObject?> AssignTo(Image image) => s_materialLoads.Start(image, loaded =>
    {
        if (loaded is Material material) image.Material = material;
    });

    static void SwapShaders(Transform? trans, bool withChildren, string name, ShaderSwap swap)
    {
        foreach (var renderer in Each<Renderer>(trans, withChildren ? Reach.All : Reach.Self))
        {
            var shader = renderer.SharedMaterial!.Shader;
            if (!swap.Matches(shader, name)) continue;
            swap.Known.TryAdd(shader.Name, shader);
            var material = renderer.Material;
            if (swap.Known.TryGetValue(swap.NewName, out var known))
            {
                material.Shader = known;
                material.Queue = swap.Queue;
            }
            else ResMgr.LoadObject(ShaderTemplate, template => swap.TakeFrom(template as SceneObject, material));
        }
    }

    sealed record ShaderSwap(string NewName, int Queue, Dictionary<string, Shader> Known, bool MatchesParts)
    {
        public bool Matches(Shader shader, string name) =>
            MatchesParts ? shader.Name.Contains(name, StringComparison.Ordinal) : shader.Name == name;

        /// <summary>Reads the shaders from the template itself, so that no copy of it is left in the scene.</summary>
        public void TakeFrom(SceneObject? template, Material waiting)
        {
            foreach (var renderer in Each<Renderer>(template?.Transform, Reach.All))
            {
                var shader = renderer.SharedMaterial!.Shader;
                Known.TryAdd(shader.Name, shader);
                if (waiting != null && Matches(shader, NewName))
                {
                    waiting.Shader = shader;
                    waiting.Queue = Queue;
                }
            }
        }
    }
}
