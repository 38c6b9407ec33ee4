using System.Collections;
using System.Numerics;
using Client.App;
using Client.Data;
using Client.Resources;
using Client.Resources.Dependent;
using Client.Resources.Pools;
using Client.Script;
using Engine;
using Engine.Drawing.Lighting;
using Engine.Inputs;
using Engine.Objects;
using Engine.Routines;
using Engine.Scenes;
using Engine.UI.Controls;
using Engine.UI.Meshes;
using Engine.UI.Texts;
using ZorvGame;

namespace Samples;

/// <summary>
/// Starts the fight game as the loading window does. The script of packages/lua sends a message of each kind, then starts stage 1,
/// leaves it, reloads the client and starts it again. The scene tells what arrives, and checks what is held.
/// </summary>
sealed class FightShow : WindowShow
{
    const int FirstBanner = 9101, SecondBanner = 9102, EmptyCutscene = 9301;
    const string SharedBundle = "shared%banner.assetbundle";

    static readonly Vector3 s_middle = new(32, 0, 20);

    readonly List<int> _models = [];
    int _starts;
    bool _heardLastNotice;

    [Setting] public Image Icon { get; set; } = null!;

    /// <summary>The held bundles that share or are shared. Besides the two models, they are the effects of the archer's skills.</summary>
    static IEnumerable<DPBundleInfo> Dependent => DPResMgr.GetInstance().Held.Where(bundle => bundle.abId != ABPackageInfo.NoId);

    static IEnumerable<DPBundleInfo> Shared => Dependent.Where(bundle => bundle.Record.obj_Path.Contains("banner"));

    static Text Caption => GUIMgr.ms_UIRoot!.Find("CaptionText")!.Get<Text>()!;

    protected override IEnumerator Play()
    {
        yield return AssetUpdate.Run();
        BaseBundleMgr.InitData();           // the fonts, which the story asks for
        ResMgr.InitAtlas();                 // the tester's buttons
        FightGameLoading.LoadConfigByStaticFile();
        Const.IS_DOWNLOAD_FINISH = true;
        LayoutMgr.m_dicGameCreateMoudle.Clear();            // the scene counts what is held, so it loads only the tester's panel
        LayoutMgr.m_dicGameCreateMoudle[LogicModuleIndex.eLM_PanelABTest] = () => new ABTestModule();
        FightGameLoading.Start();
        SceneObject.Add<LuaManager>();
        BinDatabase.LoginOver = true;
        yield return Wait.Until(static () => !ClientInit.IsLoading);

        var isFirst = _starts++ == 0;
        if (isFirst) yield return Tour();
        yield return EnterStage();
        if (!isFirst && !IsHeadless) yield break;
        yield return Leave();
        if (isFirst) MsgManager.Broadcast("sample:reload", []);
        else Sample.End();
    }

    IEnumerator Tour()
    {
        // A cutscene that is still loading would make the manager drop the tour's next one.
        var cutscene = ResourceFactory.Instance.LoadResource(EmptyCutscene, null)!;
        yield return Wait.Until(() => cutscene.IsAnnounced);
        FG_EventSystemMgr.Instance.AddListener(FG_GameEvent.StartGame, TellStart);
        FG_EventSystemMgr.Instance.AddListener(FG_GameEvent.StartArena, TellStart);
        MsgManager.Broadcast("sample:tour", []);
        yield return Wait.Until(() => _heardLastNotice);
        ResourceFactory.Instance.UnLoadResource(cutscene);
        FG_EventSystemMgr.Instance.RemoveListener(FG_GameEvent.StartGame, TellStart);

        Action[] calls = [FGLua.EnterFightGame, FGLua.BeginShot, FGLua.StartGame, FGLua.StartEditClient, FGLua.OnBattleMainViewShow,
            FGLua.TryShowGuide];
        foreach (var call in calls) call();
        FGLua.SetPlayer(BattleTables.Hero(1)!, 900, 1, 0, 2);
        FGLua.AddMonster(BattleTables.Monster(2001)!, 300, 4, 0, 5);
        News.Tell($"The script answers {FGLua.CurShotsOver()}, {FGLua.GetCanShowFirstSkillGuide()} and {FGLua.GetAcceRealValue()}");
    }

    IEnumerator EnterStage()
    {
        MsgManager.Broadcast("sample:start", []);
        var loading = ZorvGame.Client.Inst()!.m_uiResInit!;
        var bar = loading.SceneObject.GetBelow<Slider>()!;
        var filled = 0f;
        for (; loading.IsShow(); filled = loading.IsShow() ? bar.Value : filled) yield return null;
        Check(filled > 0 && SceneMgr.Instance.IsLoaded() && Surroundings.Fog, "the bar moved, and the scene stands in its fog");
        Check(SceneMgr.Instance.GetStaticData() != null && SceneMgr.Instance.GetHeightData() != null, "both grids are there");
        Check(Scene.Find("scene_meadow/Floor")?.Layer == 14, "the ground is on the floor's layer");
        MsgManager.Broadcast("sample:fighting", []);

        CameraMgr.Instance.m_cam.Background = Surroundings.FogColor;
        CameraMgr.Instance.PlayCardAnim(s_middle, 35, s_middle + new Vector3(0, 1.2f, 0), new Vector3(0, 4.5f, -11), 0);
        Place(FirstBanner, -1.5f);
        Place(SecondBanner, 1.5f);
        TextureMgr.Instance.LoadSprite(Icon, "icon_fight", "crest", () => Icon.Color = Color.White);
        LayoutMgr.Instance.OpenPanel(LogicModuleIndex.eLM_PanelABTest);
        yield return Wait.Until(() => _models.TrueForAll(model => EntityMgr.Instance.GetEnity(model)!.m_transform != null)
            && Icon.Sprite != null);
        GUIMgr.Instance.ShowCaption("Hold the outpost road!", _starts == 1 || IsHeadless ? 4000 : 40_000);
        if (_starts == 1) yield return Press(Key.Delete);
        yield return null;
        var counts = Scene.Find("DPResMgr/DPResPanel/panel/alreadyLoadCount")!.Get<Text>()!.Content;
        Check(Shared.Count() == 3, "the two models hold three bundles");
        Check(counts.Contains($"依赖打包的ab包:{Dependent.Count() - 2}") && counts.Contains("依赖打包的被依赖包:2"),
            "the panel counts two shared bundles and their users");
        Check(Caption.Enabled, "the caption shows");
        News.Tell($"Stage 1 has loaded; two models hold {Shared.Count()} bundles");
    }

    IEnumerator Leave()
    {
        yield return Wait.Until(() => !Caption.Enabled);
        EntityMgr.Instance.RemoveEntity(_models[0]);
        yield return Wait.Until(() => Shared.Count() < 3);
        Check(Shared.Count() == 2 && Shared.Any(bundle => bundle.Record.obj_Path == SharedBundle),
            "the shared bundle outlives its first user");
        EntityMgr.Instance.RemoveEntity(_models[1]);
        yield return Wait.Until(() => Shared.Count() < 2);
        Check(!Shared.Any(), "the shared bundle goes with its last user");
        _models.Clear();

        TextureMgr.Instance.UnloadSprite(Icon);
        Icon.Color = default;
        LayoutMgr.Instance.UnLoad();
        MsgManager.Broadcast("sample:leave", []);
        yield return Wait.Until(() => EntityMgr.Instance.GetEntitysNum() == 0
            && NewResourceMgr.Instance.InUse.Concat(NewResourceMgr.Instance.Released).All(resource => resource.IsAnnounced));
        EntityMgr.Instance.ClearCache();            // the archer's model would wait in the pool for 20 seconds
        yield return Wait.Seconds(6);

        // The special shaders and the subtitle panel are held for good.
        var resources = NewResourceMgr.Instance;
        var used = resources.InUse.Count(resource => resource is not (ShaderResource or { m_resInfo.strName: "panel_subtitle" }));
        var bundles = DPResMgr.GetInstance().Held.Count(bundle =>
            !bundle.Record.obj_Path.Contains("shader_") && !bundle.Record.obj_Path.Contains("panel_subtitle"));
        var held = used + resources.Released.Count + bundles;
        Check(held == 0 && Scene.Find("scene_meadow") == null, "nothing of the battle is left");
        News.Tell($"Six seconds after leaving, {held} resources and bundles are held");
    }

    void Place(int resId, float x) => _models.Add(EntityMgr.Instance.CreateEntity(eEntityType.eNone, new EntityBaseInfo { m_resID = resId },
        model => model.m_transform!.Position = s_middle + new Vector3(x, 0, 0)));

    void TellStart(object? payload)
    {
        var request = (StartGamePara)payload!;
        News.Tell($"Start: {Fields(request)}");
        foreach (var hero in request.m_HeroPara ?? []) News.Tell($"  hero: {Fields(hero)}");
    }

    static string Fields(object record) =>
        string.Join(", ", record.GetType().GetFields().Select(field => $"{field.Name} " + field.GetValue(record) switch
        {
            int[] numbers => $"[{string.Join(' ', numbers)}]",
            ICollection list => $"({list.Count})",
            var value => value ?? "none",
        }));

    protected override void TellLog(LogLine line)
    {
        base.TellLog(line);
        _heardLastNotice |= line.Text.Contains(nameof(EnumFGNotifyLuaAction.OnCopyRecruitFight));
    }

    protected override void Step() => DPResMgr.GetInstance().UpdateDebugShow();
}
