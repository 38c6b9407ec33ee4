using Client.Diagnostics.Crashes;
using Client.Resources.Packs;
using Engine.Content;
using Protocol.Files;

namespace Client.Resources;

// Opening bundles. Whoever gets one owns it, and unloads it with BundleFile.Unload.
sealed partial class Load
{
    AssetBundle? m_asset_bundle;
    BundleRequest? m_assetbundle_request;

    /// <summary>The result of a synchronous load. Null when the file is missing or damaged.</summary>
    public AssetBundle? assetBundle => m_asset_bundle;

    /// <summary>The result of an asynchronous load. Null when the file is missing or damaged.</summary>
    public BundleRequest? assetbundleRequest => m_assetbundle_request;

    /// <summary>Opens a bundle's file if it is there. It requests no download, and throws for a damaged file.</summary>
    public static AssetBundle? LoadAssetPrefab(string package, string asset)
    {
        var path = AssetUpdateManager.GetAssetLoadFullPath(package, asset + AssetBundle.Ending);
        return Fence.HasFile(path) ? Open(path, asset) : null;
    }

    /// <summary>A damaged file is reported and downloaded again.</summary>
    void OpenBundle(bool is_syn)
    {
        try
        {
            var packPath = m_asset_name.Replace('%', '@');
            var isInPack = m_asset_info?.m_is_local is LocalState.Shipped or LocalState.ShippedZip
                && GooglePackConfig.Holds("", m_pkg_name, packPath);
            if (is_syn) m_asset_bundle = isInPack ? GoogleAssetMgr.LoadAssetBundle("", m_pkg_name, packPath) : OpenFile();
            else m_assetbundle_request = isInPack ? GoogleAssetMgr.LoadAssetBundleAsync("", m_pkg_name, packPath) : new(OpenFile());
        }
        catch (Exception e)
        {
            CrashReportAgentManager.LogAndReport(e, "Asset Error!");
            AssetUpdateManager.AssetReDownload(m_pkg_name, m_asset_name);
        }
    }

    AssetBundle OpenFile() => Open(m_full_name, m_asset_name[..^AssetBundle.Ending.Length]);

    /// <summary>
    /// The file of a shipped copy has "@" for "%" in its name, but other bundles refer to it by the name that it has as an asset.
    /// </summary>
    static AssetBundle Open(string path, string name)
    {
        var bundle = AssetBundle.Open(Fence.Reading(path));
        bundle.Name = name;
        return bundle;
    }
}
