using Client.Common;

namespace Client.Resources.Packs;

/// <summary>The desktop has no store. Each pack is a folder below "packs" among the files that are shipped with the client.</summary>
sealed class FolderDelivery : IAssetDelivery
{
    public AssetLocation? GetAssetLocation(string packName, string assetPath)
    {
        var shipped = AssetUpdateManager.ShippedFolder ?? Util.GetStreamingAssetsPath();
        var file = new FileInfo(Path.Combine(shipped, "packs", packName, assetPath));
        return file.Exists ? new AssetLocation(file.FullName, 0, (ulong)file.Length) : null;
    }
}
