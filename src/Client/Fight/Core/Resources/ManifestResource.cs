using Engine.Content;

namespace ZorvGame;

sealed class ManifestResource(ResInfo info) : Resource(info)
{
    BundleManifest? m_manifest;

    /// <summary>During an update, the manifest's bundle is opened too, where other resources keep only the bytes.</summary>
    public override bool SetResource(BundleDownload? download)
    {
        base.SetResource(download);
        if (GlobleConfig.m_gameState == eGameState.Update) SetResourceWithAssetBundle(download?.OpenBundle(), isOwn: true);
        return true;
    }

    public BundleManifest? GetManifest() =>
        m_manifest ??= m_assertBundle?.Load<TextAsset>("AssetBundleManifest") is { } file ? BundleManifest.Parse(file.Text) : null;

    public Dictionary<string, string> GetNameAndHashId() =>
        GetManifest()?.Bundles.ToDictionary(bundle => bundle.Key, bundle => bundle.Value?.hash ?? "") ?? [];
}
