using Engine.Frames;
using Engine.Objects;

namespace Client.Resources.Update;

/// <summary>Passes finished downloads on in each frame, and records the files that have been saved.</summary>
sealed class AssetUpdateHelper : Behaviour
{
    protected override void Step()
    {
        AssetUpdateManager.HandleDownloadList();
        AssetUpdateManager.ProcessAssetsFileInfoUpdate();
        if (Clock.Frame % Math.Max(1, AssetUpdateManager.UpdateInterval) == 0) AssetUpdateManager.SaveLocalAssetsInfo();
        AssetUpdateManager.ProcessAssetsWaitReDownload();
        AssetUpdateManager.TellNewDamage();
    }

    protected override void OnQuit() => AssetUpdateManager.UnInit();
}
