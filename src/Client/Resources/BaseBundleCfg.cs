using Engine.Content;

namespace Client.Resources;

/// <summary>Where one part of the base bundle lies: its package, and its file name there.</summary>
sealed record BaseBundleCfg(string pkgName, string bundleName)
{
    /// <summary>Null if the file isn't on the device, or is damaged.</summary>
    public AssetBundle? Open() => new Load(pkgName, bundleName, true).assetBundle;
}
