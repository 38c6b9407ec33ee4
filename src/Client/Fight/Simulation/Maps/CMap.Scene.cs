using Client.City.Ground;
using Client.Common.Json;

namespace ZorvGame;

// From the start of a battle to its first frame: the scene loads, everybody enters, and FspControlStart is sent.
partial class CMap
{
    const int EditorGridSide = 128;

    CViewBase? m_MtScene;
    bool _isMasterLockHP;
    bool _isMasterCanMoveShoot;
    bool m_IsDoubleBoss;

    public CViewBase? GetSceneMt() => m_MtScene;

    /// <summary>Whether the start record keeps all heroes from dying.</summary>
    public bool IsPlayerLockHp() => ServerManager.Context.param.bPlayerLockHP;

    /// <summary>Whether the controlled hero is kept from dying. That is always so while a companion lives.</summary>
    public bool IsMasterLockHP() => !CPlayerMgr.IsAllDead(includeMaster: false, MapId) || IsPlayerLockHp() || _isMasterLockHP;

    public bool IsMasterCanMoveShoot() => _isMasterCanMoveShoot;

    public bool IsDoubleBoss() => m_IsDoubleBoss;

    /// <summary>Whether heroes get start skills of this type on this map.</summary>
    public bool IsPlayerInitSkillTypeValid(PlayerInitSkillType type) =>
        type == PlayerInitSkillType.Normal || type == (IsCardMap() ? PlayerInitSkillType.CardSKill : PlayerInitSkillType.TPSSkill);

    /// <summary>Begins to load the scene. False, with an error, if the map or its scene has no row.</summary>
    public virtual bool CreateScene(PVPStartParam param)
    {
        if (BattleTables.Map(m_sceneId) is not { } row)
        {
            BattleLog.Error($"找不到场景的配置:{m_typeId}");
            return false;
        }
        m_IsDoubleBoss = row.DoubleBoss;
        _isMasterLockHP = row.isMasterLockHP;
        _isMasterCanMoveShoot = row.MasterCanMoveShoot;
        if (BattleTables.Scene(row.m_CId) == null)
        {
            BattleLog.Error("加載場景失敗");
            return false;
        }
        BattleOutput.Panels.SetIsDoubleBoss(m_IsDoubleBoss);

        int[] heroIds = [.. CPlayerMgr.All(MapId).Select(static hero => hero.GetHeroID())];
        int[] monsterIds = [.. BattleTables.Placements(row.m_MapId).Select(static placement => placement.nMonsterID)];
        LoadScene(row.m_CId, OnSceneLoaded, heroIds, monsterIds, CGlobalCommonMgr.earlyCallback);
        return true;
    }

    /// <summary>Puts the heroes and the map's own monsters on the map, and sends FspControlStart.</summary>
    public virtual void MapLoaded()
    {
        foreach (var hero in CPlayerMgr.All(MapId).ToArray()) Enter(hero);
        CMonsterMgr.SetCurWaveId(0, MapId);
        ExpeditionMgr.OnMapLoaded(MapId);
        BattleOutput.Views.SetCameraOffset(CGlobalCommonMgr.cameraOffset);
        if (EditClient.Instance == null) CreatePlacedMonsters();

        if (ServerManager.GameInitState < GameServerState.ControlStart)
        {
            var controlStart = new FspControlStart { m_mapId = MapId };
            if (ServerManager.m_bPve) controlStart.OnRecv();
            else ServerManager.m_mgrFSP?.SendFSPLocal(controlStart);
        }
        if (EditClient.Instance is { showCell: true }) CityCellMgr.Instatnce.Init(EditorGridSide, EditorGridSide);
        if (ServerManager.IsTestMode) OpenTestModeView();
    }

    /// <summary>Called by FspControlStart. It sets up the areas, the level and the heroes' numbers.</summary>
    public bool InitCombat()
    {
        InitMapArea();
        InitSpawn();
        EditClient.Instance?.Procedure = ProcedureType.Combat;
        InitCampInfo();
        return true;
    }

    /// <summary>Null if the map has no area of this id.</summary>
    public CMapAreaObj? CreateCMapAreaObj(int dataId) => CMapAreaObjMgr.Create(dataId) is { } area && Enter(area) ? area : null;

    /// <summary>Tells the scripts which heroes stand on which side, for their test window.</summary>
    public void OpenTestModeView()
    {
        JSONObject left = new(JSONObject.Type.ARRAY), right = new(JSONObject.Type.ARRAY), teams = new(JSONObject.Type.OBJECT);
        foreach (var hero in CPlayerMgr.All(MapId))
        {
            var entry = new JSONObject(JSONObject.Type.OBJECT);
            entry.AddField("id", hero.GetId());
            entry.AddField("pos", hero.GetBattleIndex());
            (hero.getCampId() == CCreature.PlayerSide ? left : right).Add(entry);
            hero.ShowTestEnergy();
        }
        teams.AddField("left", left);
        teams.AddField("right", right);
        UtilFGNotifyLua.NotifyLua(EnumFGNotifyLuaKey.user, EnumFGNotifyLuaAction.action_open_test_mode_view, teams.ToString()!);
    }

    protected void LoadScene(int sceneId, Action? loaded = null, int[]? heroIds = null, int[]? monsterIds = null,
        bool earlyCallback = false)
    {
        m_MtScene = BattleOutput.Views.CreateSceneView();
        BattleOutput.Views.LoadScene(m_MtScene, sceneId, loaded, heroIds, monsterIds, earlyCallback);
    }

    void OnSceneLoaded()
    {
        // The player may have left, or started another battle, while the scene was loading.
        if (_isDestroyed || !ServerManager.m_isRunning) return;
        LoadGrid("walk", BattleOutput.Views.GetStaticData(m_MtScene!), m_StaticBlock.Load);
        LoadGrid("height", BattleOutput.Views.GetHeightData(m_MtScene!), m_heightBlock.Load);
        MapLoaded();
    }

    void LoadGrid(string kind, byte[]? data, Func<JGameStream, bool> load)
    {
        if (data == null || load(new JGameStream(data))) return;
        BattleLog.Error(
            $"The {kind} grid of scene {BattleTables.Map(m_sceneId)?.m_CId} (map {m_sceneId}) is cut short or has a negative size, "
            + "so the battle runs without it; pack the scene again");
    }

    void InitMapArea()
    {
        foreach (var row in BattleTables.Areas(m_sceneId)) CreateCMapAreaObj(row.Id);
    }

    void InitCampInfo()
    {
        foreach (var hero in CPlayerMgr.All(MapId))
        {
            hero.SetPublicPropList();
            hero.UpdateCamp();
            hero.m_creatureLogicEnabled = true;
        }

        // An aura reaches other heroes too, so all numbers stand before the first impact.
        foreach (var hero in CPlayerMgr.All(MapId)) hero.ApplySkillBuffs();
    }
}
