using Engine.Content;
using Engine.Drawing;

namespace Client.Resources;

/// <summary>Holds the bundle of the game's shaders open, so that the engine finds them by name. Main thread only.</summary>
sealed class ShaderMgr
{
    static ShaderMgr? instance;

    AssetBundle? shaderBundle;

    public static ShaderMgr GetInsance() => instance ??= new ShaderMgr();

    public void InitData() => LoadAssetBundle();

    /// <summary>The new bundle is opened before the old one is unloaded, so materials on the screen never lack their shader.</summary>
    public void LoadAssetBundle()
    {
        var old = shaderBundle;
        shaderBundle = BaseBundleMgr.BaseBundleInfoDic.GetValueOrDefault("shader")?.Open();
        shaderBundle?.LoadAll<Shader>();
        BundleFile.Unload(old);
    }
}
