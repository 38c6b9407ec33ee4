using System.Text;
using Client.Common.Files;
using Client.Diagnostics.Crashes;
using Client.Resources.Packs;
using Engine.Content;
using Engine.Drawing;
using Engine.Drawing.Formats;
using Protocol.Files;

namespace Client.Resources;

/// <summary>
/// One asset of a package, read by the constructor in the form that its ending calls for. An asset that isn't on the device gets
/// requested; this object then stays empty, and `error` says so. Main thread only.
/// </summary>
sealed class Load
{
    readonly string? m_text;
    readonly Texture? m_texture;
    readonly AssetType m_asset_type;
    readonly string m_pkg_name;
    readonly string m_asset_name;
    readonly string m_full_name;
    readonly AssetInfo? m_asset_info;
    byte[]? m_bytes;
    AssetBundle? m_asset_bundle;
    BundleRequest? m_assetbundle_request;

    /// <param name="name">Without an ending, the usual ones are tried.</param>
    /// <param name="is_syn">False opens a bundle by a request; all other kinds are read at once.</param>
    public Load(string package, string name, bool is_syn)
    {
        m_asset_type = AssetUpdateManager.GetAssetType(out m_full_name, package, ref name);
        m_asset_info = AssetUpdateManager.GetAssetInfo(package, name);
        m_pkg_name = package;
        m_asset_name = name;
        switch (m_asset_type)
        {
            case AssetType.ASSETBUNDLE:
                OpenBundle(is_syn);
                break;
            case AssetType.TEXTURE:
                m_bytes = CFileUtil.LoadObject(m_full_name);
                m_texture = PictureFile.Read(m_bytes);
                m_texture?.Name = name;
                break;
            case AssetType.TEXT:
                m_text = CFileUtil.LoadDecryptString(m_full_name);
                break;
            case AssetType.BYTES:
                m_bytes = CFileUtil.LoadObject(m_full_name);
                break;
            case AssetType.LUA:
                m_bytes = CFileUtil.LoadEncryptBytes(m_full_name);
                break;
        }
    }

    public bool isDone => true;

    public string? error => m_asset_type switch
    {
        AssetType.NONE => $"asset not exist, package :[{m_pkg_name}]{m_asset_name}",
        AssetType.ASSETBUNDLE when m_asset_bundle is null => $"asset is bad, package :[{m_pkg_name}]{m_asset_name}",
        _ => null,
    };

    /// <summary>
    /// For kinds that aren't read as bytes, the file is read at each call. Null for a missing asset and for a damaged script.
    /// </summary>
    public byte[]? bytes
    {
        get => m_bytes ?? (m_asset_type != AssetType.LUA && Fence.HasFile(m_full_name) ? CFileUtil.LoadObject(m_full_name) : null);
        set => m_bytes = value;
    }

    public string? text => m_text;

    /// <summary>The decoded picture, which the caller owns. Null when the file is damaged.</summary>
    public Texture? texture => m_texture;

    /// <summary>The result of a synchronous load. Null when the file is missing or damaged.</summary>
    public AssetBundle? assetBundle => m_asset_bundle;

    /// <summary>The result of an asynchronous load. Null when the file is missing or damaged.</summary>
    public BundleRequest? assetbundleRequest => m_assetbundle_request;

    public bool IsOption() => AssetUpdateManager.HasFeature(m_asset_info?.m_param, AssetUpdateManager.FEATURE_OPTION);

    // The next three read the file at the asset's load path. They try no endings and request no download.

    public static byte[]? ForceLoadBytes(string package, string name) =>
        CFileUtil.LoadObject(AssetUpdateManager.GetAssetLoadFullPath(package, name));

    public static string ForceLoadFile(string package, string name) =>
        CFileUtil.LoadDecryptString(AssetUpdateManager.GetAssetLoadFullPath(package, name));

    /// <summary>
    /// The text of a stored script, or of a scrambled file without an archive around it. Empty if it is missing or damaged.
    /// </summary>
    public static string ForceLoadLua(string package, string name)
    {
        var path = AssetUpdateManager.GetAssetLoadFullPath(package, name);
        var isArchive = CFileUtil.LoadObject(path) is [(byte)'P', (byte)'K', 3, 4, ..];
        return isArchive ? Encoding.UTF8.GetString(CFileUtil.LoadEncryptBytes(path) ?? []) : CFileUtil.LoadEncryptString(path);
    }

    // ---- bundles. Whoever gets one owns it, and unloads it with BundleFile.Unload.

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
