/*
 * Follows resources from request to release and counts the bundles they hold on the way. Most
 * tests load by id, compare Held with the expected counts, release, and end with
 * AssertNothingIsHeld. They cover shared bundles, timing, downloads, failures, reloads and local
 * files. The last one checks that the packer refuses faulty content before a client ever sees it.
 */
using Client.Resources;
using Client.Resources.Dependent;
using Client.Resources.Update;
using Engine;
using Engine.Content;
using Engine.Drawing;
using Engine.Frames;
using Engine.Objects;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Packer.Publishing;
using Xunit;
using ZorvGame;

namespace Client.Tests.Fight.Core;

public sealed class ResourceTests : FightTest
{
    /// <summary>The resource Second then refers to a shared bundle that is only downloaded when somebody needs it.</summary>
    void LetSecondNeedLaterFile()
    {
        // The rewritten model points at this bundle instead of cloth, so loading Second has to
        // wait for a download.
        WriteBundle("basebundles", "shared/later", "later.svg");
        WriteBundle("prefabbundles", "fightgame/mo_second", content: """{ "name": "banner", "SpriteRenderer": { "Sprite": "shared%later:later" } }""");
    }

    [Fact]
    public void A_shared_bundle_comes_before_its_users_and_goes_after_the_last()
    {
        StartFightGame();
        List<string> announced = [];
        // The comparison is made on the AssetBundle type, so that a bundle already closed is
        // recognised. Listeners must be told while it can still be used.
        FG_EventSystemMgr.Instance.AddListener(FG_GameEvent.AssetBundle_Unload,
            bundle => announced.Add((AssetBundle)bundle! != null ? ((AssetBundle)bundle).Name : "too late"));
        Resource first = Load(First), second = Load(Second);
        // Both models hold cloth, which is therefore counted twice but open once.
        Assert.Equal(["cloth 2", "mo_first 1", "mo_second 1"], Held);
        // The loaded asset and the instance made from the other model must show the very same
        // sprite object, not two copies of the picture.
        Assert.Same(first.GetAsset<SceneObject>()!.Get<SpriteRenderer>()!.Sprite!,
            second.InstantiateSceneObject(null)!.Get<SpriteRenderer>()!.Sprite);

        // atOnce skips the usual waiting time, so the counts can be checked without playing on.
        Factory.UnLoadResource(first, atOnce: true);
        Assert.Equal(["cloth 1", "mo_second 1"], Held);
        Factory.UnLoadResource(second, atOnce: true);
        // Cloth goes last, when its second user has gone.
        Assert.Equal(["fightgame%mo_first", "fightgame%mo_second", "shared%cloth"], announced);
        AssertNothingIsHeld();
    }

    [Fact]
    public void A_resource_takes_four_frames_and_is_kept_for_five_seconds()
    {
        StartFightGame();
        var frame = Clock.Frame;
        var resource = Load(Plain);
        Assert.InRange(Clock.Frame - frame, 1, 4);
        Factory.UnLoadResource(resource);
        // 49 frames of 0.1 seconds are 4.9, just within the five seconds, so the next load finds
        // the same object.
        Frames(49, 0.1);
        Assert.Same(resource, Load(Plain));
        // The count is one again: the earlier release was taken off, and the new load added its
        // own.
        Assert.Equal("数量：1\n0.[引用：1]  mo_plain\n", Factory.GetLoadResource());
        Factory.UnLoadResource(resource);
        // 5.2 seconds are past the limit, and the resource is really gone.
        Frames(52, 0.1);
        AssertNothingIsHeld();
        // With nothing left to load or release, the frames must not allocate.
        Assert.Equal(0, LeastAllocation(() => Frames(20)));
    }

    [Fact]
    public void A_resource_loads_in_two_frames_and_the_next_one_starts_two_frames_later()
    {
        StartFightGame();
        foreach (var id in (int[])[First, Second, Plain, Icons]) Factory.LoadResource(id, null);
        // The first resource is ready after two frames and each further one after three more, so
        // the four are ready after 2, 5, 8 and 11 frames. Loading one at a time spreads the work
        // over frames.
        for (var loaded = 0; loaded < 4; loaded++)
        {
            Assert.Equal(loaded, NewResourceMgr.Instance.InUse.Count(resource => resource.IsLoaded()));
            Frames(loaded == 0 ? 2 : 3);
        }
        Assert.All(NewResourceMgr.Instance.InUse, resource => Assert.True(resource.IsLoaded()));
    }

    [Fact]
    public void Missing_files_download_while_their_resources_wait_for_their_turn_without_garbage()
    {
        LetSecondNeedLaterFile();
        StartFightGame();
        // The slow file keeps its resource waiting, while Second must still get through.
        Assets.AddFault("slow=1 fightgame/*mo_later*");
        foreach (var id in (int[])[Later, LaterHeights, Second]) Factory.LoadResource(id, null);
        // Each of the three lacks one file: a model, a height grid and the shared bundle behind
        // Second.
        Assert.Equal(3, AssetDownloadManager.GetWaitDownloadCount());
        Load(Second);
        // Waiting for a download mustn't create garbage in each frame.
        Assert.Equal(0, LeastAllocation(() => Frames(20)));
    }

    [Fact]
    public void Five_of_six_bundles_open_first()
    {
        StartFightGame();
        string[] names = ["mo_plain", "mo_coin", "panel_guide", "icon_set", "scene_a", "sd_walls"];
        var loader = DPResMgr.GetInstance();
        var requests = names.Select(name => loader.LoadInFightgame("fightgame", "", $"fightgame%{name}.assetbundle", false)!).ToList();
        // The six are requested together, but only five may open at a time. When the first is done
        // so are the next four, while the sixth has had to wait for a free place.
        PlayUntil(requests[0].isDone);
        Assert.Equal([true, true, true, true, true, false], requests.Select(request => request.isDone()));
        PlayUntil(requests[5].isDone);
    }

    [Fact]
    public void A_release_at_any_point_of_a_load_leaves_nothing()
    {
        LetSecondNeedLaterFile();
        StartFightGame();
        // The pairs give a resource and the frames to play before its release. Later and Second
        // are caught during their downloads, First at each step from the request to the loaded
        // bundle.
        foreach (var (id, frames) in new[] { (Later, 1), (Second, 1), (First, 0), (First, 1), (First, 2), (First, 3) })
        {
            // A resource released before its announcement must never be announced, because its
            // owner no longer expects it.
            var resource = Factory.LoadResource(id, _ => Assert.Fail("A destroyed resource was announced"))!;
            // Playing stops once the resource is loaded, so the release still falls before the
            // announcement.
            for (var i = 0; i < frames && !resource.IsLoaded(); i++) Frame();
            Factory.UnLoadResource(resource, atOnce: true);
            // Forty frames let a download or an opening already under way finish, which must not
            // bring the resource back.
            Frames(40);
            AssertNothingIsHeld();
            // A second load must work as if the abandoned one had never happened.
            var again = Load(id);
            Assert.NotNull(again.GetAsset<SceneObject>());
            Factory.UnLoadResource(again, atOnce: true);
        }
    }

    /// <summary>
    /// The rows combine a resource's own bundle or a shared one below it with a damaged file or an
    /// entry missing from the server's list.
    /// </summary>
    [Theory]
    [InlineData("fightgame", "fightgame%mo_plain", Plain, true)]
    [InlineData("basebundles", "shared%cloth", First, true)]
    [InlineData("basebundles", "shared%cloth", First, false)]
    [InlineData("fightgame", "fightgame%mo_plain", Plain, false)]
    public void A_failed_load_is_told_and_holds_up_nobody(string package, string bundle, int id, bool isDamaged)
    {
        StartFightGame();
        bundle += AssetBundle.Ending;
        if (isDamaged) File.WriteAllText(AssetUpdateManager.GetAssetLoadFullPath(package, bundle), "no zip");
        else AssetUpdateManager.GetSvrFileList()[package].Remove(bundle);
        // A damaged file brings two complaints, a missing entry only the second.
        if (isDamaged) Expect("Asset Error!");
        Expect("返回结果为null");

        var failed = Load(id);
        // The caller is told even though the load failed, and the state gives the result. A
        // failure in cloth counts as a failure of First.
        Assert.Equal(eResourceState.eRS_NoFile, failed.m_state);
        AssertNothingIsHeld();
        // Another resource still loads, so the failure hasn't blocked the queue.
        Assert.True(Load(Icons).IsLoaded());
        // A missing entry stays missing, so only the damaged file can be loaded again.
        if (!isDamaged) return;

        // The file is fetched again, and the late release of the failed resource leaves its successor alone.
        var mended = Load(id);
        Factory.UnLoadResource(failed, atOnce: true);
        Assert.True(mended.IsLoaded());
        Assert.Same(mended, Load(id));
    }

    [Fact]
    public void Bundles_held_across_a_reload_release_what_they_were_loaded_with()
    {
        StartFightGame();
        var first = Load(First);
        WriteBundle("basebundles", "a/a", "a.svg");          // shifts all ids
        UpdateAssets();
        FightGameLoading.LoadConfigByStaticFile();
        // First was loaded under the old ids and Second under the new ones, yet both have to share
        // one cloth.
        var second = Load(Second);
        Assert.Equal(["cloth 2", "mo_first 1", "mo_second 1"], Held);
        // The release has to use what was recorded at the load. Looking the ids up in the new list
        // would hit the wrong bundles.
        Factory.UnLoadResource(first, atOnce: true);
        Factory.UnLoadResource(second, atOnce: true);
        AssertNothingIsHeld();
    }

    [Fact]
    public void Local_bundles_load_with_the_dependencies_of_a_manifest()
    {
        StartFightGame();
        Directory.CreateDirectory(GlobleConfig.GetPersistentPath_File());
        // Local files go by the bare resource name without the bundle ending, and the manifest
        // refers to them by these names.
        File.Copy(AssetUpdateManager.GetAssetLoadFullPath("prefabbundles", "fightgame%mo_first.assetbundle"),
            GlobleConfig.GetPersistentPath_File() + "mo_first");
        File.Copy(AssetUpdateManager.GetAssetLoadFullPath("basebundles", "shared%cloth.assetbundle"),
            GlobleConfig.GetPersistentPath_File() + "shared%cloth");
        ZorvGame.Client.UseLocalAB = true;
        NewResourceMgr.ABManifest = BundleManifest.Parse("""{ "mo_first": { "dependencies": ["shared%cloth"] }, "mo_second": { "dependencies": ["shared%cloth", "gone"] } }""");
        // Only resources marked this way take their dependencies from the manifest.
        ResInfosResource.GetResInfo(First)!.m_bDepend = true;
        ResInfosResource.GetResInfo(Second)!.m_bDepend = true;

        var first = Load(First);
        Assert.NotNull(first.GetAsset<SceneObject>()!.Get<SpriteRenderer>()!.Sprite);
        // The manifest names a bundle for Second that isn't on the disk, so the load fails as a
        // whole. Plain, just below, fails because its own file was never copied.
        Expect("依赖资源加载出错：gone");
        Assert.False(Load(Second).IsLoaded());
        Expect("下载AssetBundle出错！");
        Assert.False(Load(Plain).IsLoaded());
        Factory.UnLoadResource(first, atOnce: true);
        AssertNothingIsHeld();
    }

    [Fact]
    public void An_image_holds_its_atlas_once_and_a_destroyed_one_until_the_battle_is_left()
    {
        StartFightGame();
        var image = RectTransform.Create("icon").SceneObject.Add<Image>();
        // "other" isn't in the atlas, and "red" is asked for twice. However often the image asks,
        // it holds the atlas once, as the count of 1 shows.
        foreach (var sprite in (string[])["other", "red", "red"]) TextureMgr.Instance.LoadSprite(image, "icon_set", sprite);
        PlayUntil(() => image.Sprite != null);
        Assert.Equal(1, Assert.Single(NewResourceMgr.Instance.InUse).m_ref);
        // A destroyed image doesn't give its atlas back itself. Leaving the battle does, and 5.5
        // seconds then outlast the time a resource is kept.
        image.SceneObject.DestroyNow();
        CGlobalCommonMgr.SwitchGameScene(isSLG: true);
        Frames(55, 0.1);
        AssertNothingIsHeld();
    }

    [Fact]
    public void Light_maps_and_shaders_are_read_from_their_whole_bundles()
    {
        WriteBundle("fightgame", "fightgame/lm_a", "lm_a.svg");
        // Two pictures in one bundle show that a light map takes all of them, not just the one
        // named after the bundle.
        WriteBundle("fightgame", "fightgame/lm_a", "second.svg");
        WriteBundle("fightgame", "fightgame/static_shader", "static_shader.shader",
            File.ReadAllText(Path.Combine(Folders.Content, "../samples/shared/resources/shaders/glow.shader")));
        // The new rows are appended to the list already written, so the other ids stay valid.
        WriteContent("fight/resources.csv",
            File.ReadAllText(Path.Combine(OwnContent, "fight/resources.csv")) + "\n10,lm_a\n11,static_shader");
        StartFightGame();
        Resource lightMap = Load(10), shaders = Load(11);
        Assert.Equal(2, ((LightMapResource)lightMap).GetTex()!.Count);
        Assert.True(shaders.IsLoaded());
        Factory.UnLoadResource(lightMap, atOnce: true);
        Factory.UnLoadResource(shaders, atOnce: true);
        AssertNothingIsHeld();
    }

    /// <summary>
    /// Each row replaces or adds one file with a single fault, and the complaint must point to it:
    /// a repeated id, two paths ending in the same name, a missing folder, a name without a known
    /// type, or a broken reference.
    /// </summary>
    [Theory]
    [InlineData("fight/resources.csv", "nResID,strUrl\n1,mo_first\n1,mo_plain", "1 is taken")]
    [InlineData("fight/resources.csv", "nResID,strUrl\n1,mo_plain\n2,a/mo_plain", "\"mo_plain\" is taken")]
    [InlineData("fight/resources.csv", "nResID,strUrl\n1,mo_gone", "there is no folder")]
    [InlineData("fight/resources.csv", "nResID,strUrl\n1,cfg_a", "gives no type")]
    [InlineData("fight/tables/CsvPlayerCfg.csv", "Id,Name,SkinID\n1,Archer,77",
        "CsvPlayerCfg.csv:2: SkinID: fight/resources.csv has no resource 77")]
    [InlineData("fight/tables/CsvSoundCfg.csv", "csvId,ResourceID\n2,3", "must equal csvId")]
    [InlineData("packages/prefabbundles/fightgame/mo_first.bundle/mo_first.template.json", "{}", "belongs in \"fightgame\"")]
    [InlineData("packages/basebundles/shared/cloth.bundle/more.template.json", """{ "Image": { "Sprite": "fightgame%icon_set:red" } }""", "-> shared%cloth.assetbundle -> fightgame%icon_set")]
    public void The_packer_refuses_what_the_client_could_not_load(string path, string text, string complaint)
    {
        // Writing over the constructor's content leaves everything else valid, so the complaint
        // can only come from this file.
        WriteContent(path, text);
        var options = new PublishOptions(OwnContent, Path.Combine(Folders.Data, "out"), "http://127.0.0.1");
        Assert.Contains(complaint, Assert.Throws<FormatException>(() => Publisher.Publish(options)).Message);
    }
}
