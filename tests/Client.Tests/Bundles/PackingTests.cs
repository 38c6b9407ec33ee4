using System.IO.Compression;
using System.Text;
using Client.Data;
using Client.Resources;
using Client.Resources.Packs;
using Client.Resources.Pools;
using Engine;
using Engine.Content;
using Engine.Drawing;
using Engine.Objects;
using Packer.Making;
using Xunit;

namespace Client.Tests.Bundles;

public sealed class PackingTests : BundleTest
{
    [Fact]
    public void A_folder_always_gives_the_same_zip_and_any_zip_of_its_files_opens()
    {
        WriteBundle("ui", "a", "Art/Flag.svg");
        WriteBundle("ui", "a", "a.template.json", """{ "name": "a", "SpriteRenderer": { "Sprite": "art/flag" } }""");
        byte[] Pack(string cache) =>
            new Workshop(Path.Combine(Folders.Data, cache), Assert.Fail).Make(Path.Combine(OwnContent, "packages/ui/a.bundle"))[0].Read();
        var bytes = Pack("first");
        Assert.Equal(bytes, Pack("second"));
        using var zip = new ZipArchive(new MemoryStream(bytes));
        Assert.Equal([("Art/Flag.png", true, 1980), ("a.template.json", false, 1980)],
            zip.Entries.Select(e => (e.FullName, e.CompressedLength == e.Length, e.LastWriteTime.Year)));

        string folder = Path.Combine(Folders.Data, "unzipped"), again = folder + ".assetbundle";
        zip.ExtractToDirectory(folder);
        ZipFile.CreateFromDirectory(folder, again);
        var texture = AssetBundle.Open(again).Load<SceneObject>("a")!.Get<SpriteRenderer>()!.Sprite!.Texture;
        Assert.Equal((8, 4, new Color32(255, 0, 0)), (texture.Width, texture.Height, texture.Pixels[0]));
    }

    [Fact]
    public void An_atlas_has_each_picture_upright_at_its_rectangle()
    {
        WriteBundle("ui", "a", "set.atlas/red.svg");
        WriteBundle("ui", "a", "set.atlas/red.sprite.json", """{ "Border": [1, 2, 3, 1] }""");
        WriteBundle("ui", "a", "set.atlas/tall.svg", """<svg xmlns="http://www.w3.org/2000/svg" width="4" height="20"><rect width="4" height="20" fill="blue"/><rect width="4" height="1" fill="lime"/></svg>""");
        Start();
        var atlas = new Load("ui", "a.assetbundle", true).assetBundle!.Load<SpriteAtlas>("set")!;
        var red = atlas.Find("red")!;
        var tall = atlas.Find("tall")!;
        Color32 At(Sprite sprite, int x, int y) =>
            sprite.Texture.Pixels[((int)sprite.Rect.Y + y) * sprite.Texture.Width + (int)sprite.Rect.X + x];
        Assert.Same(red.Texture, tall.Texture);
        Assert.Equal(new(1, 2, 3, 1), red.Border);
        Assert.Equal([new(255, 0, 0), new(255, 0, 0), new(0, 0, 255), new(0, 255, 0)],
            new[] { At(red, -1, -1), At(red, 7, 3), At(tall, 0, 18), At(tall, 3, 19) });
    }

    [Theory]
    [InlineData("b.template.json", """{ "name": "b", "children": [{ "name": "c", "Image": { "Sprite": "gone" } }] }""", "b.template.json, object 'b/c', Image.Sprite: there is no Sprite \"gone\"")]
    [InlineData("b.template.json", """{ "name": "b", "Text": { "FontSize": "big" } }""", "object 'b', Text.FontSize: needs a whole number")]
    [InlineData("b.template.json", """{ "name": "b", "Nonsense": {} }""", "Nonsense: there is no component class")]
    [InlineData("b.template.json", """{ "name": "b", "Canvas": { "Camera": "eye" } }""", "Canvas.Camera: there is no object at \"eye\"")]
    [InlineData("b.controller.json", """{ "Layers": [{ "States": [{ "Name": "run", "Clip": "run" }] }] }""", "there is no AnimationClip \"run\"")]
    [InlineData("b.template.json", """{ "children": [{ "template": "b" }] }""", "b.template.json -> b.template.json: 'b.template.json' contains itself")]
    [InlineData("b.svg", "<svg", "b.svg")]
    [InlineData("b.static.json", """{ "labels": { "tavern": "Tavern", "tavern": "Inn" } }""", "tavern")]
    [InlineData("Shared.txt", "text", "it holds an asset named \"shared\"")]
    public void The_packer_refuses_a_mistake_and_says_where(string file, string content, string error)
    {
        WriteBundle("ui", "view/a", "shared.svg");
        WriteBundle("ui", "view/b", file, content);
        var message = Assert.Throws<FormatException>(() => Assets.Publish()).Message;
        Assert.Contains(error, message);
        Assert.Contains("b.bundle", message);
    }

    [Fact]
    public void The_packer_refuses_a_sprite_that_its_atlas_lacks()
    {
        WriteBundle("spriteatlas", "spriteatlas/atlas_ugui/game_ref", "game_ref.atlas/here.svg");
        foreach (var sprite in (string[])["here", "gone"])
        {
            var template = $$"""{ "name": "a", "Image": { "Sprite": "atlas:Game_ref/{{sprite}}" } }""";
            WriteBundle("ui", sprite, $"{sprite}.template.json", template);
        }
        var message = Assert.Throws<FormatException>(() => Assets.Publish()).Message;
        Assert.EndsWith("gone.bundle: gone.template.json, object 'a', Image.Sprite: the atlas \"Game_ref\" has no sprite \"gone\"",
            message);
        Assert.DoesNotContain("here", message);
    }

    [Fact]
    public void The_packer_refuses_a_window_whose_template_no_script_would_find()
    {
        WriteBundle("ui", "ui/view/tavern_uiwindow", "Tavern.template.json", """{ "name": "Tavern_uiwindow" }""");
        Assert.Contains("tavern_uiwindow.bundle: a window's template has the name of its folder; call it tavern_uiwindow.template.json",
            Assert.Throws<FormatException>(() => Assets.Publish()).Message);
    }

    [Fact]
    public void Shipped_bundles_open_from_the_pack_or_from_their_copy_without_a_download()
    {
        foreach (var name in (string[])["packed1", "packed2", "copied"]) WriteBundle("ui", "view/" + name);
        WriteBundle("fightgame", "fightgame/packed3");
        TakeMeta();
        RunStages(checksFiles: true);
        ResMgr.Init();
        BinDatabase.LoginOver = true;
        Assert.NotNull(ResMgr.GetPrefab("view/packed1"));
        Assert.NotNull(ResMgr.GetPrefab("view/copied"));
        ResMgr.LoadObjectAsyn("view/packed2", null);
        PlayUntil(() => Pool().ContainsObj("view/packed2"));
        Assert.Equal(["ui/view%copied", "ui/view%packed1", "ui/view%packed2"], AssetBundle.AllOpen.Select(b => "ui/" + b.Name).Order());

        // The fight game asks without the ending, and all who ask at once share one open.
        List<AssetBundle?> results = [];
        Allow("A handler of task.on");               // one caller's failure must not cost the others their answer
        GoogleAssetMgr.LoadAssetBundle("", "fightgame", "fightgame@packed3", _ => throw new FormatException(),
            _ => throw new FormatException());
        for (var i = 0; i < 2; i++) GoogleAssetMgr.LoadAssetBundle("", "fightgame", "fightgame@packed3", null, results.Add);
        PlayUntil(() => results.Count == 2);
        Assert.Same(results[0], results[1]);
        Assert.True(results[0]!.Contains("packed3"));
        Assert.Empty(Assets.Requests);

        Expect("can not find asset info, packName=fightgame, assetPath=gone");
        Expect("CoLoadAssetPack failed");
        GoogleAssetMgr.LoadAssetBundle("", "fightgame", "gone", null, results.Add);
        Assert.Null(results[2]);

        using var whole = new ZipArchive(new MemoryStream(GoogleAssetMgr.self.ReadAssetBytes("", "fightgame", "fightgame@packed3")!));
        Assert.StartsWith("packed3.", Assert.Single(whole.Entries).Name);

        var stream = GoogleAssetMgr.self.GetAssetStream("", "fightgame", "fightgame@packed3")!;
        GoogleAssetMgr.RecordAbWithStream(results[0], stream);
        BundleFile.Unload(results[0]);
        Assert.False(stream.CanRead);
    }

    [Fact]
    public void A_window_on_a_file_ends_where_it_says()
    {
        var path = Path.Combine(Folders.Data, "pack");
        var bytes = Enumerable.Range(0, 200).Select(i => (byte)i).ToArray();
        File.WriteAllBytes(path, bytes);
        using var window = new PartialStream(path, FileMode.Open, FileAccess.Read, FileShare.Read, 4096, 100, 50, "a");
        var copy = new MemoryStream();
        window.CopyTo(copy);
        Assert.Equal(bytes[100..150], copy.ToArray());
        Assert.Equal(50, window.Seek(0, SeekOrigin.End));
        Assert.Equal(-1, window.ReadByte());
        Assert.Throws<IOException>(() => window.Seek(-51, SeekOrigin.End));
        window.Position = 10;
        Assert.Equal(110, window.ReadByte());
        Assert.Equal(39, window.Read(new byte[100].AsSpan()));
    }

    [Fact]
    public void The_buffer_grows_with_the_bundle() =>
        Assert.Equal([8_192u, 16_384, 16_384, 32_768],
            ((long[])[524_288, 524_289, 2_097_152, 2_097_153]).Select(GoogleAssetMgr.GetSuitBufferSize));

    [Fact]
    public void The_search_for_a_packs_files_skips_what_editors_leave_behind()
    {
        var folder = Directory.CreateDirectory(Path.Combine(Folders.Data, "packs", "inner")).Parent!.FullName;
        foreach (var file in (string[])["a", "a.meta", "inner/b", "inner/.DS_Store"]) File.WriteAllText(Path.Combine(folder, file), "");
        Assert.Equal(["/a", "/inner/b"],
            GooglePackConfig.SearchFilesFormFolder(folder).Select(file => file[folder.Length..]).Order(StringComparer.Ordinal));
    }

    [Theory]
    [InlineData("ui", "packed.template.json")]
    [InlineData(GooglePackConfig.AssetsConfig, "{")]
    [InlineData(GooglePackConfig.AssetsConfig, "view@")]
    [InlineData(GooglePackConfig.AssetsConfig, "offet\":")]
    public void A_flipped_bit_in_the_pack_is_made_up_for_by_one_download(string file, string before)
    {
        WriteBundle("ui", "view/packed");
        TakeMeta();
        string shipped = Folders.Data + "/installed", path = $"{shipped}/packs/{GooglePackConfig.TargetPackName}/{file}";
        Directory.Move(Assets.ShippedFolder, shipped);
        var bytes = File.ReadAllBytes(path);
        bytes[bytes.AsSpan().IndexOf(Encoding.UTF8.GetBytes(before)) + before.Length] ^= 1;
        File.WriteAllBytes(path, bytes);
        for (var start = 0; start < 2; start++)
        {
            AssetUpdateManager.UnInit();
            AssetUpdateManager.ShippedFolder = shipped;
            RunStages(checksFiles: true);
            PlayUntil(() => AssetUpdateManager.IsAssetDownloaded("ui", "view%packed.assetbundle", true, 10));
            var bundle = new Load("ui", "view%packed.assetbundle", true).assetBundle!;
            Assert.NotNull(bundle.Load<SceneObject>("packed"));
            BundleFile.Unload(bundle);
        }
        Assert.Single(Assets.Requests);
    }
}
