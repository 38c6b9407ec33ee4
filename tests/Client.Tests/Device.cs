using Client.Resources;

namespace Client.Tests;

/// <summary>For tests that need an asset on the device, but no server.</summary>
static class Device
{
    /// <summary>Enters the asset as downloaded, and returns the path where the test must put its file.</summary>
    public static string Hold(string package, string name)
    {
        var info = AssetUpdateManager.AddAssetDict(
            new() { m_pkg_name = package, m_asset_name = name, m_asset_key = name + "---.plain", m_is_local = LocalState.Saved })!;
        Directory.CreateDirectory(AssetUpdateManager.GetAssetFullName(package, ""));
        return AssetUpdateManager.GetAssetFullName(info);
    }
}
