using Client.App;
using Client.Common;
using Client.Common.Files;
using Engine;
using Protocol.Files;

namespace Client.Resources;

/// <summary>Where files lie. Any thread may ask.</summary>
static partial class AssetUpdateManager
{
    /// <summary>The ending of a file that has been downloaded or unpacked, but not checked yet.</summary>
    internal const string PERSIST_EXP = ".cdel";

    const string ASSET_PKG_NAME = "asset_info_pkg.json";
    const string ASSET_FILE_NAME = "asset_info_file_utility.json";
    const string UPDATE_FILE_NAME = "update_info_file_utility.json";
    const string SVR_FILE_LIST_UTILITY_NAME = "svr_file_list_utility.json";

    /// <summary>The save folder as of Init. It is stored because the environment may be changed while downloads run.</summary>
    static string? m_asset_save_path;

    /// <summary>
    /// If set, shipped copies are read from this folder instead of the streaming assets, for example from the packer's output.
    /// </summary>
    internal static string? ShippedFolder { get; set; }

    /// <summary>The folder of the copies that come with the client, with "/" at its end.</summary>
    public static string ASSETS_RELEASE_PATH => (ShippedFolder ?? StreamingFolder) + "/AssetSvr/Android/";

    // Folders of the build machine. Only scripts use them.
    public static string PACKAGE_GEN_PATH { get; set; } = "./Assets/AssetSvr/Android/";
    public static string PACKAGE_PLATFORM_PUBLISH_PATH { get; set; } = "./Assets/StreamingAssets/AssetSvr/Android/";

    static string StreamingFolder => Util.GetStreamingAssetsPath().TrimEnd('/');

    /// <summary>The back-end environment's name without its prefix: "alpha_dev" and "beta_dev" share "dev".</summary>
    static string EnvironmentName => UrlReplaceModel.BACKSTAGE_SELECT.ToString().Split('_', 2)[^1];

    static string SaveFolder => $"{Folders.Data}/AssetBundles/Android/{EnvironmentName}/";

    /// <summary>The save folder, with "/" at its end.</summary>
    public static string GetAssetPath() => m_asset_save_path ?? SaveFolder;

    /// <summary>The file's place in the save folder, whether or not it is there.</summary>
    public static string GetAssetFullName(string package, string name) => $"{GetAssetPath()}/{package}/{name}";

    public static string GetAssetFullName(AssetInfo info) => GetAssetFullName(info.m_pkg_name, info.m_asset_name);

    internal static string GetTemporaryName(AssetInfo info) => GetAssetFullName(info) + PERSIST_EXP;

    /// <summary>The folder where developers put bundles to try them without a server.</summary>
    public static string GetAssetPathByLocal() => StreamingFolder + "/TempAB/Android";

    public static string GetAssetFullNameByLocal(string package, string name) => $"{GetAssetPathByLocal()}/{package}/{name}";

    public static string GetAssetLoadFullPathByLocal(string package, string name) => GetAssetFullNameByLocal(package, name);

    static string GetShippedName(string package, string name) =>
        $"{ASSETS_RELEASE_PATH}{package}/{name.ToLowerInvariant().Replace('%', '@')}";

    static string GetAssetPkgName() => GetAssetPath() + ASSET_PKG_NAME;
    static string GetAssetFileName() => GetAssetPath() + ASSET_FILE_NAME;
    static string GetAssetUpdateFileName() => GetAssetPath() + UPDATE_FILE_NAME;
    static string GetSvrFileListUtilityName() => GetAssetPath() + SVR_FILE_LIST_UTILITY_NAME;

    static void SetAssetPath()
    {
        m_asset_save_path = SaveFolder;
        if (Fence.HasFolder(m_asset_save_path)) return;
        Log.Info(Channel, "create asset path=" + m_asset_save_path);
        CFileUtil.CreateDirectory(m_asset_save_path);
    }

    /// <summary>Package and name come from the server and become a path. Logs those that would lead out of their folder.</summary>
    internal static bool HasSafeNames(AssetInfo info)
    {
        if (FileNames.IsPlain(info.m_pkg_name) && FileNames.IsPlain(info.m_asset_name)) return true;
        Log.Error(Channel, $"The asset '{info.m_asset_name}' of the package '{info.m_pkg_name}' is refused: both must be plain file names");
        return false;
    }
}
