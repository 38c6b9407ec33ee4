using Engine;
using Protocol.Files;

namespace Client.Resources;

static class AssetUpdateManager
{
    static readonly (string Ending, AssetType Type)[] s_types =
    [
        (".lua", AssetType.LUA),
        (".png", AssetType.TEXTURE),
        (".txt", AssetType.TEXT),
        (".assetbundle", AssetType.ASSETBUNDLE),
        (".bytes", AssetType.BYTES),
    ];

    public static string m_asset_save_path => Folders.Data + "/AssetBundles/Android/";

    /// <summary>Nothing downloads packages yet, so the server's word is only noted.</summary>
    public static void LoadMeta() => Log.Info("assets", "The server asks for newer packages");

    /// <summary>Where an asset lies on the device. Any thread may call.</summary>
    public static string GetAssetFullName(string package, string name) => $"{m_asset_save_path}/{package}/{name}";

    /// <summary>The name comes back in lower case, as it is on the device. Without a file there, the path is empty.</summary>
    public static AssetType GetAssetType(out string path, string package, ref string name)
    {
        name = name.ToLowerInvariant();
        foreach (var (ending, type) in s_types)
        {
            if (!name.EndsWith(ending, StringComparison.Ordinal)) continue;
            path = GetAssetFullName(package, name);
            if (Fence.HasFile(path)) return type;
        }
        path = "";
        return AssetType.NONE;
    }
}
