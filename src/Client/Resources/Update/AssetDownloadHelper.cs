using Engine.Objects;

namespace Client.Resources.Update;

/// <summary>Starts and watches the downloads in each frame.</summary>
sealed class AssetDownloadHelper : Behaviour
{
    protected override void Step()
    {
        AssetDownloadManager.ProcessAssetsWait2Downloading();
        AssetDownloadManager.ProcessAssetsDownloadingStatus();
    }
}
