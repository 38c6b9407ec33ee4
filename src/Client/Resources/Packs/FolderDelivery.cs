using Client.Common;

namespace Client.Resources.Packs;

/// <summary>The desktop has no store. Each pack is a folder below "packs" among the files that are shipped with the client.</summary>
sealed class FolderDelivery : IAssetDelivery
{
    public AssetLocation? GetAssetLocation(string packName, string assetPath) =>
        new FileInfo(Path.Combine(AssetUpdateManager.ShippedFolder ?? Util.GetStreamingAssetsPath(), "packs", packName, assetPath)) is { Exists: true } file ? new(file.FullName, 0, (ulong)file.Length) : null;
}
