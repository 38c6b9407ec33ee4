namespace Client.Resources;

/// <summary>
/// The package with the fonts and shaders that the whole game uses. It is not "basebundles", which holds the fight game's shared assets.
/// </summary>
static class BaseBundleMgr
{
    public const string BaseBundlePkgName = "basebundle";

    public static readonly Dictionary<string, BaseBundleCfg> BaseBundleInfoDic = new()
    {
        ["font"] = new(BaseBundlePkgName, "basebundle_font.assetbundle"),
        ["shader"] = new(BaseBundlePkgName, "basebundle_shader.assetbundle"),
    };

    /// <summary>Call at every start-up, once the packages are up to date.</summary>
    public static void InitData()
    {
        ShaderMgr.GetInsance().InitData();
        FontMgr.GetInsance().InitData();
    }
}
