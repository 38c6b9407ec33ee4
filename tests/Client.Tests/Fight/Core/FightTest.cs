/*
 * Builds a small set of bundles and tables for the fight tests and offers the steps they share.
 * The constructor only writes files; a test may add or replace some before StartFightGame, which
 * starts the client and runs the loading steps. After that, tests load resources by id, send
 * script messages or reload, and can finally check that no bundle stays open.
 */
using Client.App;
using Client.Resources;
using Client.Resources.Dependent;
using Client.Script;
using Client.Tests.Bundles;
using Engine.Content;
using Engine.Objects;
using Xunit;
using ZorvGame;

namespace Client.Tests.Fight.Core;

/// <summary>
/// A started fight game with real bundles: two models on one shared picture, some plain ones, a scene with grids, and a few maps.
/// </summary>
public abstract class FightTest : BundleTest
{
    /// <summary>
    /// These are ids from the resource list below and have to match its rows.
    /// </summary>
    protected const int First = 1, Second = 2, Plain = 3, Later = 4, Icons = 5, LaterHeights = 8;

    string _resources =
        "nResID,strUrl\n1,mo_first\n2,mo_second\n3,mo_plain\n4,mo_later\n5,icon_set\n"
        + "6,scene_a\n7,sd_walls\n8,sd_later\n992,panel_guide\n150001,mo_coin";

    protected FightTest()
    {
        Allow("timeline_id: 10");           // the prologue's cutscenes have no rows here
        LayoutMgr.m_dicGameCreateMoudle.Clear();            // the resource list below has no panels
        WriteBundle("basebundles", "shared/cloth", "cloth.svg");
        // Both models draw the sprite of shared/cloth, so loading either must load that bundle
        // too.
        foreach (var name in (string[])["mo_first", "mo_second"])
            WriteBundle("prefabbundles", "fightgame/" + name, content: """{ "name": "banner", "SpriteRenderer": { "Sprite": "shared%cloth:cloth" } }""");
        foreach (var name in (string[])["mo_later", "mo_coin", "panel_guide"]) WriteBundle("fightgame", "fightgame/" + name);
        WriteBundle("fightgame", "fightgame/mo_plain", content: """{ "name": "mo_plain", "Animator": { "Controller": "still" } }""");
        WriteBundle("fightgame", "fightgame/mo_plain", "still.controller.json", "{}");          // a hero's model needs a controller
        WriteBundle("fightgame", "fightgame/icon_set", "icon_set.atlas/red.svg");
        WriteBundle("fightgame", "fightgame/scene_a", content: """{ "name": "scene_a", "children": [{ "name": "Floor" }] }""");
        WriteBundle("fightgame", "fightgame/sd_walls", "sd_walls.grid.txt", "#.\n..");
        WriteBundle("fightgame", "fightgame/sd_later", "sd_later.heights.txt", "1 2\n3 4");
        WriteContent("fight/resources.csv", _resources);
        // Scene 1 uses resources 6, 7 and 8 for its model, walls and heights. Scene 2 has only its
        // id, so its maps need no files.
        WriteContent("fight/tables/CsvSceneCfg.csv", "m_SceneID,m_ResID,m_staticData,m_heightData\n1,6,7,8\n2");
        // Map 1 has the full scene, the others the empty one.
        WriteContent("fight/tables/CsvMapCfg.csv", "m_MapId,m_CId\n1,1\n2,2\n5,2\n6,2\n7,2\n8,2");
        WriteContent("fight/tables/CsvGameShotCfg.csv", "StageId,WaveId,CompleteContionalId\n1,1,2");
        // The first hero's skin 3 is mo_plain, the model with a controller.
        WriteContent("fight/tables/CsvPlayerCfg.csv", "Id,Name,SkinID\n1,Archer,3\n2,Bearer\n3,Herbalist");
        // The level and extra tables are copied from the real content, so their values follow the
        // game's.
        WriteContent("fight/tables/CsvPlayerLevelPropCfg.csv",
            File.ReadAllText(Path.Combine(Engine.Folders.Content, "fight/tables/CsvPlayerLevelPropCfg.csv")));
        WriteContent("fight/tables/CsvPlayerExtraCfg.csv",
            File.ReadAllText(Path.Combine(Engine.Folders.Content, "fight/tables/CsvPlayerExtraCfg.csv")));
        // Each of the three heroes gets skill 1 as one added at birth.
        WriteContent("fight/tables/CsvPlayerInitSkillCfg.csv",
            "nOccuId,nSkillId,SkillType\n"
                + string.Join('\n', Enumerable.Range(1, 3).Select(hero => $"{hero},1,{(int)PlayerInitSkillType.BuffAddWithBorn}")));
        // The scripts define the entry points but do nothing, so tests can run their own Lua.
        WriteContent("packages/lua/MockLua.lua", "function Update() end function LateUpdate() end function FixedUpdate() end");
        WriteContent("packages/lua/Main.lua", "function Main() end");
    }

    private protected static ResourceFactory Factory => ResourceFactory.Instance;

    /// <summary>The held bundles with their counts, such as "cloth 2".</summary>
    protected static string[] Held =>
        [.. DPResMgr.GetInstance().Held.Select(bundle => $"{bundle.Record.obj_Path.Split('%', '.')[^2]} {bundle.refCount}").Order()];

    /// <summary>Adds a row to the resource list, before the start.</summary>
    protected void AddResource(int id, string path)
    {
        // The whole list is kept in memory and written again, because the new row has to follow
        // the earlier ones.
        _resources += $"\n{id},{path}";
        WriteContent("fight/resources.csv", _resources);
    }

    /// <summary>
    /// Without waitForList this returns while the loading is still running, which lets a test
    /// interrupt it.
    /// </summary>
    protected void StartFightGame(bool waitForList = true)
    {
        Start();
        new SceneObject("FightGame").Add<ZorvGame.Client>().isTestMode = false;
        RunLoadingSteps();
        if (waitForList) PlayUntil(() => !ClientInit.IsLoading);
    }

    protected static void RunLoadingSteps()
    {
        // The static configuration comes first and the download flag second, since the loading
        // started last builds on both.
        Assert.True(FightGameLoading.LoadConfigByStaticFile());
        Const.IS_DOWNLOAD_FINISH = true;
        FightGameLoading.Start();
    }

    protected void Reload()
    {
        // Tears the old run down before it starts a new one. Listeners added without a map number
        // are gone afterwards and must be added again, and the new loading isn't awaited here.
        CGlobalCommonMgr.OnReload();
        MsgManager.UnInit();
        AssetUpdateManager.UnInit();
        FG_EventSystemMgr.Instance.Reset();
        CGlobalCommonMgr.OnGameMainStart();
        Frames(5);
        UpdateAssets();
        RunLoadingSteps();
    }

    protected static void Lua(string code)
    {
        // The first call creates the script manager, so tests needn't start one themselves.
        if (LuaManager.GameLua == null) new SceneObject("Game").Add<LuaManager>();
        LuaManager.GameLua!.Run(code, "test");
    }

    /// <summary>
    /// The long bracket passes quotes, backslashes and inner line breaks on unchanged. The text
    /// itself mustn't contain the closing ]==], nor the key a single quote.
    /// </summary>
    protected static void Send(string key, string text = "") => Lua($"ZVUtil.BroadcastMsgToCsharp('{key}', [==[{text}]==])");

    /// <summary>
    /// Plays until the callback comes, which happens for a failed load as well, so callers have to
    /// check the state where it matters. Each call takes a reference that UnLoadResource gives
    /// back.
    /// </summary>
    private protected static Resource Load(int id)
    {
        Resource? told = null;
        var resource = Factory.LoadResource(id, arrived => told = arrived);
        PlayUntil(() => told != null);
        Assert.Same(resource, told);
        return told!;
    }

    protected static void AssertNothingIsHeld()
    {
        // Three views must agree: the factory's lists, the counted bundles and the archives really
        // open. A bundle left open without a count would show up only in the last.
        Assert.Equal("", Factory.GetLoadResource() + Factory.GetUnLoadResource());
        Assert.Empty(Held);
        Assert.DoesNotContain(AssetBundle.AllOpen, bundle => bundle.Name.StartsWith("fightgame") || bundle.Name.StartsWith("shared"));
    }
}
