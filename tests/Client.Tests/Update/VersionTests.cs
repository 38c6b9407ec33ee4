using Client.Data;
using Client.Resources;
using DevServer.Assets;
using Packer.Publishing;
using Xunit;

namespace Client.Tests.Update;

public sealed class VersionTests : UpdateTest
{
    /// <summary>
    /// "Published" is the game in a folder of its own, which ships all its assets; the other kind downloads what it needs.
    /// </summary>
    [Theory]
    [InlineData("published one", "published two", "published one")]
    [InlineData("published one", "downloaded one", "published one", "downloaded one")]
    [InlineData("published one", "downloaded two", "published two", "downloaded one")]
    [InlineData("downloaded one", "published two", "published one", "downloaded two")]
    public void Any_version_starts_on_the_data_of_any_other(params string[] versions)
    {
        foreach (var version in versions)
        {
            var text = version.Split(' ')[1];
            foreach (var file in (string[])["archived.txt", "zipped.bytes", "later.txt"]) Write("p/" + file, text);
            Write("same/a.txt", "same");
            Write("same/later.txt", "same");
            Restart();
            using var server = version.StartsWith("published", StringComparison.Ordinal) ? Publish(text) : null;
            SvrMetaManager.SetMetaData((server ?? Assets).Publish().Meta);
            AssetUpdateManager.ShippedFolder = (server ?? Assets).ShippedFolder;
            RunStages(checksFiles: true);
            AssetUpdateManager.UnInit();           // a reload, which keeps the process
            RunStages(checksFiles: true);
            Assert.Equal([text, text, "same"], [Read("p", "archived.txt"), Read("p", "zipped.bytes"), Read("same", "a.txt")]);
            Fetch("p", "later.txt");
            Fetch("same", "later.txt");
            Assert.Equal([text, "same"], [Read("p", "later.txt"), Read("same", "later.txt")]);
        }
    }

    [Fact]
    public void A_running_game_finds_the_files_of_its_version_until_they_are_too_old_for_any()
    {
        Write("p/later.txt", "one");
        UpdateAssets();
        Write("p/later.txt", "two");
        Assets.Publish();
        Fetch("p", "later.txt");
        Assert.Equal("one", Read("p", "later.txt"));

        var files = new DirectoryInfo(Assets.Folder + "/file/p").GetFiles();
        Assert.Equal(2, files.Length);
        foreach (var file in files) file.LastWriteTimeUtc -= TimeSpan.FromDays(30);
        Assets.Publish();
        Assert.Equal("two", File.ReadAllText(Assert.Single(Directory.GetFiles(Assets.Folder + "/file/p"))));
    }

    AssetServer Publish(string version)
    {
        var folder = Path.Combine(OwnContent, "..", "published " + version);
        Publisher.Publish(new(OwnContent, folder, "http://127.0.0.1:18080") { ShipsAll = true });
        return new AssetServer(new() { Content = OwnContent, ReadyAssets = folder }, port: 0);
    }
}
