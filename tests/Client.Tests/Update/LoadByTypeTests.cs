using System.IO.Compression;
using Client.Resources;
using Client.Resources.Update;
using Client.Script;
using Engine.Drawing;
using Engine.Drawing.Formats;
using Engine.Lua;
using Protocol.Files;
using Xunit;

namespace Client.Tests.Update;

public sealed class LoadByTypeTests : UpdateTest
{
    [Fact]
    public void Each_kind_is_read_in_its_form()
    {
        Write("p/ui/main/LoginView.lua", "return 1");
        Write("p/note.txt", "a text");
        Write("p/game.bytes.txt", "rules");
        Write("p/optional.bytes", "extra");
        Write("p/film.mp4", "frames");
        WriteContent("packages/p/later.png", PictureFile.ToPng(new Texture(3, 2)));
        UpdateAssets();

        Assert.Equal("return 1", Read("p", "UI%Main%LoginView"));
        using (var stored = ZipFile.OpenRead(AssetUpdateManager.GetAssetFullName("p", "ui%main%loginview.lua")))
        {
            Assert.Equal("main.bytes", Assert.Single(stored.Entries).FullName);
            Assert.Equal("return 1".Select(letter => (byte)(letter ^ 0x15)), Archive.Read(stored.Entries[0]));
        }
        Assert.Equal(("a text", "a text"), (new Load("p", "note", true).text, Read("p", "note")));
        Assert.Equal((null, "rules"), (new Load("p", "game.bytes.txt", true).text, Read("p", "game.bytes.txt")));
        Assert.Equal([true, false, false],
            ((string[])["optional.bytes", "note.txt", "none.txt"]).Select(name => new Load("p", name, true).IsOption()));
        Assert.Equal("asset not exist, package :[p]optional", new Load("p", "optional", true).error);

        var name = "Film.mp4";
        Assert.Equal((AssetType.NONE, "frames"), (AssetUpdateManager.GetAssetType(out var path, "p", ref name), File.ReadAllText(path)));

        Assert.Null(Load.ForceLoadBytes("p", "later.png"));
        Assert.Equal(0, AssetDownloadManager.GetWaitDownloadCount());
        Assert.NotNull(new Load("p", "later", true).error);
        Assert.Equal(1, AssetDownloadManager.GetWaitDownloadCount());
        PlayUntil(AssetUpdateManager.IsFinishedBaseUpdate);
        var picture = new Load("p", "later", true);
        Assert.Equal((null, "later.png", 3, 2), (picture.error, picture.texture!.Name, picture.texture.Width, picture.texture.Height));
    }

    [Fact]
    public void Scripts_see_entries_and_ask_for_files()
    {
        Write("p/later.txt", "one");
        UpdateAssets();
        using var lua = new LuaEnv();
        Classes.AddAll(lua);
        Assert.Equal("0 0/3 1", lua.Run("""
            local info = AssetUpdateManager.GetAssetInfo("p", "Later.txt")
            AssetUpdateManager.TryDownLoadAsset(info, 11, true, true)
            local current, total = AssetUpdateManager.GetUpdateProgress()
            return ("%d %d/%d %d"):format(info.m_is_local, current, total, AssetDownloadManager.GetWaitDownloadCount())
            """, "test.lua")[0]);
        PlayUntil(AssetUpdateManager.IsFinishedBaseUpdate);
        Assert.Equal("one", lua.Run("return Load('p', 'later', true).text", "test.lua")[0]);
    }

    [Fact]
    public void Look_ups_allocate_nothing_even_for_a_waiting_file()
    {
        Write("p/a.txt", "one");
        Write("p/later.txt", "two");
        UpdateAssets();
        Assert.Equal((true, false), (AssetUpdateManager.GetAssetInfo("p", "A.txt") != null, AssetUpdateManager.HasAssetKey("p", "A.txt")));
        LookUp();
        var before = GC.GetAllocatedBytesForCurrentThread();
        var isRight = LookUp();
        Assert.Equal((true, 0), (isRight, GC.GetAllocatedBytesForCurrentThread() - before));

        static bool LookUp() => Ask("p", "a.txt") && !Ask("p", "later.txt") && !Ask("p", "none.txt")
            && AssetUpdateManager.HasAssetKey("p", "a.txt");
    }

    [Fact]
    public void A_script_is_read_as_text_with_or_without_its_archive()
    {
        Write("p/a.lua", "return 1");
        UpdateAssets();
        Assert.Equal(("return 1", ""), (Load.ForceLoadLua("p", "a.lua"), Load.ForceLoadLua("p", "none.lua")));

        var path = AssetUpdateManager.GetAssetFullName("p", "a.lua");
        var stored = File.ReadAllBytes(path);
        File.WriteAllBytes(path, Archive.ReadFirst(new MemoryStream(stored))!);
        Assert.Equal("return 1", Load.ForceLoadLua("p", "a.lua"));

        File.WriteAllBytes(path, stored[..^30]);
        Assert.Equal("", Load.ForceLoadLua("p", "a.lua"));
    }
}
