using System.Text;
using Client.Data;
using Client.Resources;
using Client.Resources.Pools;
using Engine;
using Engine.Content;
using Engine.Objects;
using Xunit;
using ZorvGame;

namespace Client.Tests.Bundles;

public sealed class PoolTests : BundleTest
{
    readonly List<EngineObject?> _arrived = [];

    EngineObject? Load(string path, bool isSync, string asset = "", string package = "ui") =>
        ResMgr.Load(POOL_TYPE.Prefab, package, path, _arrived.Add, isSync, asset);

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Two_loads_of_a_missing_bundle_share_one_download_and_wait_for_the_login(bool isSync)
    {
        WriteBundle("ui", "view/later", "panel.template.json");
        Start();
        BinDatabase.LoginOver = false;
        Assert.Null(Load("view/later", isSync, "panel"));
        ResMgr.Load(POOL_TYPE.Prefab, "ui", "view/later", second => Assert.Same(Assert.Single(_arrived), second), isSync, "panel");
        Load("view/later", isSync, "panel");
        PlayUntil(() => AssetUpdateManager.IsAssetDownloaded("ui", "view%later.assetbundle", false, 0));
        Frames(10);
        Assert.Empty(_arrived);

        BinDatabase.LoginOver = true;
        PlayUntil(() => _arrived.Count == 2);
        Assert.Equal(("panel", 1, 1),
            (_arrived.Distinct().Single()!.Name, RequestsFor("view%later.assetbundle"), AssetBundle.AllOpen.Length));

        var report = new MemoryStream();
        Pool().PrintPoolData(report);
        Assert.Equal(
            "\n池子名:Prefab\n\tprefab名字:view/panel\n存储的transform数量:Prefab\n"
                + "\ttrans名字: view/later 数量为: 0\nAssetBundle列表:Prefab\n\t 包名为 :view/later\n",
            Encoding.UTF8.GetString(report.ToArray()));
    }

    [Fact]
    public void A_preload_takes_another_asset_only_from_a_bundle_that_is_open()
    {
        WriteBundle("ui", "view/a", "first.template.json");
        WriteBundle("ui", "view/a", "second.template.json");
        Start();
        var calls = 0;
        ResMgr.PreLoadAssetAsyn(POOL_TYPE.Prefab, "ui", "view/a", "second", () => calls += 10);
        Frames(5);
        Assert.Empty(AssetBundle.AllOpen);

        Load("view/a", true, "first");
        ResMgr.PreLoadAssetAsyn(POOL_TYPE.Prefab, "ui", "view/a", "second", () => calls++);
        PlayUntil(() => calls > 0);
        Assert.Equal((1, true), (calls, Pool().ContainsObj("view/second")));
    }

    [Fact]
    public void A_file_name_waits_in_each_package_by_itself()
    {
        WriteBundle("ui", "later");
        WriteBundle("3dui", "later");
        Start();
        Assets.AddFault("status=404 ui/later*");
        Assets.AddFault("status=404 backup:ui/later*");
        Allow("later.assetbundle");
        ResMgr.Load(POOL_TYPE.View, "ui", "later", null, true);
        Load("later", true, package: "3dui");
        PlayUntil(() => _arrived.Count == 1);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_stored_bundle_that_is_cut_in_half_is_fetched_again(bool isSync)
    {
        WriteBundle("ui", "a");
        Start();
        var path = AssetUpdateManager.GetAssetFullName("ui", "a.assetbundle");
        File.WriteAllBytes(path, File.ReadAllBytes(path)[..60]);
        Expect("Asset Error!");
        if (!isSync) Expect("get assete bundle error path = a");
        Load("a", isSync);
        PlayUntil(() => _arrived.Count == 1);
        Assert.Equal(1, RequestsFor("a.assetbundle"));
    }

    [Fact]
    public void A_bundle_that_throws_is_closed_and_fetched_again_but_a_callback_that_throws_changes_nothing()
    {
        WriteBundle("ui", "view/a");
        WriteBundle("ui", "view/a", "b.template.json");
        Start();
        Assert.Throws<FormatException>(() => ResMgr.Load(POOL_TYPE.Prefab, "ui", "view/a", _ => throw new FormatException(), true));
        Assert.True(Pool().ContainsObj("view/a"));

        Pool().GetAssetBundle("view/a")!.Unload(withObjects: true);
        Assert.Null(Load("view/a", true, "b"));
        PlayUntil(() => _arrived.Count == 1);
        Assert.Equal(1, RequestsFor("view%a.assetbundle"));
    }

    [Fact]
    public void Retries_of_a_damaged_or_missing_asset_end_and_the_other_assets_load()
    {
        WriteBundle("ui", "view/a", "bad.png", "no picture");
        WriteBundle("ui", "view/a", "good.svg");
        Start();
        Expect("bad.png' can't be read");
        for (var i = 0; i < 4; i++) Expect("get obj from assetbundle error path = view/bad");
        Load("view/a", false, "bad");
        Load("view/a", false, "good");
        Load("no/such/resource", false);
        Frames(40);
        Assert.Equal("good", Assert.Single(_arrived)!.Name);
        Assert.Equal(5, Pool().AddRetryCount("no/such/resource"));
    }

    [Fact]
    public void Built_in_resources_load_where_no_bundle_is_listed()
    {
        AddSharedResources();
        Start();
        Assert.Equal("piece", Load("pictures/piece", true)!.Name);
        Expect("gone load failed,please check assets !");
        Assert.Null(Load("gone", true));
        Expect("load asset has not init !!");
        Assert.Null(ResMgr.Load(POOL_TYPE.CityCommander, "ui", "pictures/piece", _arrived.Add, true));
        Assert.Single(_arrived);
        Assert.Equal(("a%b", "a_b"), (ResMgr.ReplaceString("a/b", "/", "%"), ResMgr.ReplaceString("a/b", "/", "_")));
    }

    [Fact]
    public void Only_so_many_opens_are_in_flight_and_one_that_is_overtaken_is_closed()
    {
        WriteBundle("ui", "a");
        WriteBundle("ui", "b");
        Start();
        ResMgr.m_max_load_num = 1;
        Load("a", false);
        Load("b", false);
        Frame();
        Assert.Equal(["a"], Pool().assetbundle_create_request_keys);
        var template = Load("a", true);
        PlayUntil(() => _arrived.Count == 3);
        Assert.True(template != null && ReferenceEquals(template, _arrived[1]));
        Assert.Equal(["a", "b"], AssetBundle.AllOpen.Select(bundle => bundle.Name));
    }

    [Fact]
    public void A_bundle_with_a_visible_user_outlasts_a_reload_and_its_unloading_is_announced_first()
    {
        WriteBundle("ui", "used");
        WriteBundle("ui", "unused");
        Start();
        var parent = new SceneObject("parent");
        ResMgr.LoadPrefab("used", null, null, parent);
        Load("unused", true);
        List<string> announced = [];
        FG_EventSystemMgr.Instance.AddListener(FG_GameEvent.AssetBundle_Unload,
            payload => announced.Add(((AssetBundle)payload!).LoadAll<SceneObject>()[0].Name));
        ResMgr.UnInit();
        ResMgr.Init();
        Assert.Equal(["unused"], announced);
        Load("used", true);
        Assert.Single(AssetBundle.AllOpen);

        parent.DestroyNow();
        ResMgr.ClearAllUnusedObj();
        Assert.Equal(["unused", "used"], announced);
        Assert.Empty(AssetBundle.AllOpen);
    }

    [Fact]
    public void Bundles_that_outlast_a_reload_give_way_to_their_updates()
    {
        const string Atlas = "spriteatlas/atlas_ugui/game_ref";
        WriteBundle("spriteatlas", Atlas, "game_ref.atlas/old.svg");
        WriteBundle("ui", "changed", content: """{ "name": "old" }""");
        WriteBundle("ui", "same");
        Start();
        var parent = new SceneObject("parent");
        ResMgr.LoadPrefab("changed", null, null, parent);
        ResMgr.LoadPrefab("same", null, null, parent);
        var same = Load("same", true);
        ResMgr.LoadSpriteAtlas(Atlas, Assert.NotNull);

        WriteBundle("spriteatlas", Atlas, "game_ref.atlas/new.svg");
        WriteBundle("ui", "changed", content: """{ "name": "new" }""");
        ResMgr.UnInit();
        ResMgr.Init();
        UpdateAssets();
        Frame();
        ResMgr.LoadSpriteAtlas(Atlas, atlas => Assert.NotNull(atlas!.Find("new")));
        Assert.Equal("new", Load("changed", true)!.Name);
        Assert.Same(same, Load("same", true));
        Assert.Equal((2, 3), (parent.Transform.ChildCount, AssetBundle.AllOpen.Length));
    }

    [Fact]
    public void Pooled_hits_and_idle_frames_allocate_nothing()
    {
        WriteBundle("ui", "view/a", "b.template.json");
        WriteBundle("ui", "later");
        Start();
        ResMgr.BeginDownLoadAssetList("ui", ["later"]);
        PlayUntil(() => ResMgr.GetPreDownLoadProgress() == 1);
        long Run()
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var i = 0; i < 1000; i++)
            {
                ResMgr.Load(POOL_TYPE.Prefab, "ui", "view/a", static _ => { }, true, "b");
                ResMgr.GetPreDownLoadProgress();
                Frame();
            }
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
        Run();
        Assert.Equal(0, Run());
    }

    [Fact]
    public void The_pools_scene_trims_to_its_capacity()
    {
        Assert.Contains("After one more load it holds 60.", PlaySample("pools"));
        Assert.Contains("\tprefab名字:tiles/tile81\n", File.ReadAllText(Directory.GetFiles(Folders.Data, "ObjectPoolInfo_*.txt").Single()));
    }
}
