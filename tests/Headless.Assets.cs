using System.Text;
using Client.App;
using Client.Data;
using Client.Resources;
using DevServer.Assets;
using Samples;

namespace Testing;

// The fixture's share for tests of downloaded assets: content of the test's own, a real asset server, and the update.
public abstract partial class Headless
{
    DirectoryInfo? _ownRoot;
    AssetServer? _ownServer;

    /// <summary>The sample server's if the test has started that; otherwise one that offers only what WriteContent has written.</summary>
    protected AssetServer Assets => _sampleServer?.Assets ?? (_ownServer ??= new AssetServer(new() { Content = OwnContent }, port: 0));

    /// <summary>A content folder for this test alone; empty at first.</summary>
    protected string OwnContent => (_ownRoot ??= Directory.CreateTempSubdirectory("content-test-")).CreateSubdirectory("content").FullName;

    /// <summary>
    /// Writes a source file, such as "packages/lua/main.lua" or "packages.json". If StartSampleServer is called after this, without
    /// a sample, the test's files lie over the game's content.
    /// </summary>
    protected void WriteContent(string path, string text) => WriteContent(path, Encoding.UTF8.GetBytes(text));

    protected void WriteContent(string path, byte[] bytes)
    {
        var file = new FileInfo(Path.Combine(OwnContent, path));
        var before = file.LastWriteTimeUtc;
        file.Directory!.Create();
        File.WriteAllBytes(file.FullName, bytes);
        // The packer goes by length and time, and two writes may fall into one tick of the file system's clock.
        if (File.GetLastWriteTimeUtc(file.FullName) <= before) File.SetLastWriteTimeUtc(file.FullName, before.AddMilliseconds(1));
    }

    /// <summary>
    /// Publishes what has changed and runs both stages of the update, as a starting client does. Other files then come on demand.
    /// </summary>
    protected void UpdateAssets()
    {
        AssetUpdateManager.UnInit();
        TakeMeta();
        RunStages();
    }

    /// <summary>Runs both stages with the meta that the client has.</summary>
    protected static void RunStages(bool checksFiles = false)
    {
        ConfigUtil.Init();                           // the update saves the meta's version in the settings
        AssetUpdateManager.Init();
        if (checksFiles) Walk(AssetUpdateManager.RemoveDamagedFiles());
        AssetUpdateManager.LoadMeta();
        PlayUntil(AssetUpdateManager.IsFinishedBaseUpdate);
        AssetUpdate.BeginBaseFiles();
        PlayUntil(AssetUpdateManager.IsFinishedBaseUpdate);
    }

    /// <summary>Publishes what has changed, and gives the client the server's meta and shipped copies.</summary>
    protected void TakeMeta()
    {
        SvrMetaManager.SetMetaData(Assets.Publish().Meta);
        AssetUpdateManager.ShippedFolder = Assets.ShippedFolder;
    }

    void StopOwnServer()
    {
        _ownServer?.Dispose();
        _ownRoot?.Delete(recursive: true);
    }
}
