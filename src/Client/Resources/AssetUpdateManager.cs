using Engine;

namespace Client.Resources;

static class AssetUpdateManager
{
    public static string m_asset_save_path => Folders.Data + "/AssetBundles/Android/";

    /// Where an asset lies on the device. Any thread may call.
    public static string GetAssetFullName(string package, string name) => $"{m_asset_save_path}/{package}/{name}";
}
