namespace Client.Resources.Packs;

/// <summary>The store's service that delivers asset packs with the app.</summary>
interface IAssetDelivery
{
    /// <summary>Null when the pack isn't on the device, or doesn't hold the asset.</summary>
    AssetLocation? GetAssetLocation(string packName, string assetPath);
}
