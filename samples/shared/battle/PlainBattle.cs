using Engine;
using Engine.Objects;
using Packer.Fight;
using ZorvGame;

namespace Samples;

/// <summary>Runs battles without models, panels or a server: for plots, tests and benchmarks. The tables must be loaded first.</summary>
sealed class PlainBattle : Behaviour
{
    int _lastFrame;
    GameServerContext? _lastBattle;

    public PlainViews Views { get; } = new FieldViews();
    public PlainPanels Panels { get; } = new();

    /// <summary>
    /// Called with each logic frame's number, right after that frame. Input that is given here reaches the battle at the same
    /// point whatever the frame rate.
    /// </summary>
    public Action<int>? AfterFrame { get; set; }

    public static GameServerManager Logic => GameServerManager.Instance;

    public static int Frame => Logic.Context.currentFrameIndex;

    /// <summary>Makes the fight game's host, with cooldowns on and aiming at targets, and starts the battle logic.</summary>
    public static PlainBattle Create()
    {
        var item = new SceneObject("FightGame");
        var host = item.Add<ZorvGame.Client>();
        host.m_cd = true;
        host.m_FreeMode = false;
        host.isTestMode = false;
        var battle = item.Add<PlainBattle>();
        BattleOutput.Views = battle.Views;
        BattleOutput.Panels = battle.Panels;
        Logic.InitServerLogic();
        return battle;
    }

    /// <summary>Packs and loads the sample game's tables. Mistakes in them come out as one FormatException.</summary>
    public static bool LoadSampleTables()
    {
        CsvListResource.SetCsvList(CsvMgr.Instance.m_mapCSV);
        return CsvListResource.OnLoadedLogic(TableContainer.Make(Path.Combine(Folders.Content, TableContainer.Folder)));
    }

    /// <summary>The bytes of one of the sample game's walk grids.</summary>
    public static byte[] Grid(string name) =>
        CStaticBlock.FromText(File.ReadAllText(Path.Combine(Folders.Content, "fight", "grids", name + ".grid.txt")));

    /// <summary>
    /// A hero of level 1 with full health and his first three skills. Hero 2 is the tank, hero 3 the support, all others carry.
    /// </summary>
    public static StartHeroPara Hero(int heroId, int level = 1) =>
        new(heroId, level, 0, heroId is 2 or 3 ? heroId : (int)eFollow.eCombat_Carry, [1, 1, 1, 0, 0, 0], FixedMath.One, 0,
            EnumValueType.Value);

    public static StartGamePara Request(int mapId, params int[] heroIds) => new(mapId, [.. heroIds.Select(id => Hero(id))]) { seed = 1 };

    /// <summary>The battle starts at the next fixed step, as one that the game requests does.</summary>
    public static void Start(StartGamePara request) => CGlobalCommonMgr.startMsg = Prepare(request);

    public static void StartNow(StartGamePara request) => Prepare(request).OnRecv();

    /// <summary>Starts a card battle at once, from the JSON that a script would send.</summary>
    public static void StartCardsNow(string json)
    {
        ExpeditionMgr.Reset();
        UtilFGNotifyLua.tpsBattleType = EnumTPSBattleType.PVP;
        if (GameServerManager.StartArena(json)) CGlobalCommonMgr.startMsg!.OnRecv();
        CGlobalCommonMgr.startMsg = null;
    }

    /// <summary>Begins the fight on a map without a start point, and keeps the companions out of it.</summary>
    public static void EnterPractice()
    {
        BattleOutput.Panels.EnterFightGame();
        CPlayerMgr.StopAllPlayerAI();
    }

    /// <summary>Switches the controlled hero's AI and the automatic ultimates together.</summary>
    public void SetAutomatic(bool isOn)
    {
        Panels.isAutoPlay = isOn;
        CGlobalCommonMgr.AutoFightStatus = isOn ? AutoFightEnum.Open : AutoFightEnum.Close;
    }

    static FspPlayerData Prepare(StartGamePara request)
    {
        ExpeditionMgr.Reset();
        UtilFGNotifyLua.tpsBattleType = EnumTPSBattleType.MainCity;
        if (request.IsExpedition) ExpeditionMgr.Start(request.MonsterId, request.MonsterIdReal, request.BattleLv, request.ForceLimit);
        return StartMessages.For(request);
    }

    /// <summary>Runs after the host's fixed step, because the host was added first.</summary>
    protected override void FixedStep()
    {
        if (_lastBattle != Logic.Context)
        {
            _lastBattle = Logic.Context;
            _lastFrame = 0;
        }
        if (Frame <= _lastFrame) return;
        _lastFrame = Frame;
        AfterFrame?.Invoke(Frame);
    }
}
