/*
 * Turns the scripts' battle messages into calls on the fight game. InitListener registers the
 * handlers through the table s_handlers. Handlers for map battles build a StartGamePara and hand
 * it to Start, which stores the type, switches the scene if asked and dispatches StartGame; an
 * arena battle goes through GameServerManager.StartArena instead. The others leave, resume or
 * adjust a battle. The static tpsBattleType is shared state: it also supplies the type for
 * handlers whose messages name none.
 */
using System.Collections;
using Engine;
using Engine.Lua;

namespace ZorvGame;

// The messages that start, steer and leave battles.
static partial class UtilFGNotifyLua
{
    /// <summary>The map id of the building attack that begins with a cutscene.</summary>
    const int AttackWithCutscene = 5;

    /// <summary>
    /// Resets the battle type after a card battle. Stories and cutscenes start battles without setting a type, and would inherit it.
    /// </summary>
    public static void ForgetCardBattle() => tpsBattleType = LastStoryType;

    static void ExpeditionBattle(Hashtable table)
    {
        var json = Json(table);
        // A request without a monster or level is only logged and dropped, while a missing m_id,
        // m_force_limit or hero_list throws into the script's call.
        if (json.Find("m_monster_id") is not { } monster || json.Find("m_battle_lv") is not { } level)
        {
            Log.Error("fight", "[远征]开始参数之一缺少: m_monster_id, m_battle_lv");
            return;
        }
        var request = new StartGamePara(json["m_id"].Int, HeroParser.ParseHeroPara(json))
        {
            IsExpedition = true,
            BattleLv = level.Int,
            ForceLimit = json["m_force_limit"].Int,
            MonsterId = monster.Int,
            MonsterIdReal = (json.Find("m_monster_id_real") ?? monster).Int,
            EarlyCallback = Flag("earlyCallback"),
            LoadingType = Flag("blackMaskLoading") ? FGLoadingType.BlackMask : FGLoadingType.Default,
            seed = Seed(json),
            PlayerLockHP = Flag("player_lock_hp"),
        };
        Start(request, BattleType(json), switchScene: !Flag("not_switch_game_scene"));

        bool Flag(string name) => json.Find(name)?.Bool ?? false;
    }

    static void AttackBuilding(Hashtable table)
    {
        var json = Json(table);
        var request = new StartGamePara(json["m_id"].Int, HeroParser.ParseSimple(json)) { seed = Seed(json) };
        var type = BattleType(json);
        FgCheckPointId = request.m_sceneId;
        tpsBattleType = type;
        // Request and type are parsed by now, so a bad message fails before the cutscene plays. On
        // map 5 the battle follows after 1.8 seconds, unless another battle's start or a reload
        // cancels it.
        if (request.m_sceneId == AttackWithCutscene)
        {
            PlayCityTimeline(1020, CityStage);
            Later(1800, () => Start(request, type));
        }
        else Start(request, type);
    }

    static void AttackBetaBuilding(Hashtable table)
    {
        FgCheckPointId = Json(table)["m_id"].Int;
        // The id is stored even when it has no map: 102 starts map 6, but 103 is only remembered
        // and starts nothing.
        int? map = FgCheckPointId switch { 101 => 5, 102 => 6, 104 => 7, 106 => 8, _ => null };
        if (map != null) Start(new StartGamePara(map.Value), LastStoryType);
    }

    static void PlayStartTimeline(Hashtable _)
    {
        Client.Inst()?.needPlayStartTimeline = true;
        Start(new StartGamePara(BattleIds.CustomShotMap), LastStoryType, switchScene: false);
    }

    static void ArenaBattle(Hashtable table)
    {
        var input = Text(table);
        var entities = table["ent_info"] as LuaTable;
        var left = Side("left_ent_dict");
        var right = Side("right_ent_dict");
        // Bool throws on a missing entry, so the key is checked first; without it the battle is
        // not a test.
        var isTestMode = table.ContainsKey("is_test_mode") && Bool(table, "is_test_mode");

        // The battle reads both values only when it starts, at the next fixed step.
        if (GameServerManager.StartArena(input, left, right))
        {
            tpsBattleType = EnumTPSBattleType.PVP;
            GameServerManager.Instance.IsTestMode = isTestMode;
        }

        // Null when ent_info or that side's table is absent.
        Dictionary<int, NewEntity>? Side(string name) => entities?.Get<LuaTable>(name)?.ToPairs<int, NewEntity>().ToDictionary();
    }

    static int Seed(ScriptRequest json) => json.Find("seed")?.Int ?? 0;

    /// <summary>
    /// A missing type gives the enum's value 0, not LastStoryType. The cast doesn't check that a
    /// number is a defined member.
    /// </summary>
    static EnumTPSBattleType BattleType(ScriptRequest json) => (EnumTPSBattleType)(json.Find("m_battle_type")?.Int ?? 0);

    /// <summary>
    /// The type for requests that name none. After a card battle it must not stay PVP, or their stage would start as one.
    /// </summary>
    static EnumTPSBattleType LastStoryType => tpsBattleType == EnumTPSBattleType.PVP ? EnumTPSBattleType.MainCity : tpsBattleType;

    /// <summary>
    /// The type is stored before the event goes out, so that listeners reading tpsBattleType find
    /// the new battle's type.
    /// </summary>
    static void Start(StartGamePara request, EnumTPSBattleType type, bool switchScene = true)
    {
        tpsBattleType = type;
        if (switchScene) CGlobalCommonMgr.SwitchGameScene(isSLG: false);
        FG_EventSystemMgr.Instance.DispatchEvent(FG_GameEvent.StartGame, request);
    }

    static void OnRPGFinished(Hashtable _) => LayoutMgr.Instance.OnFightGameEnd();

    static void action_close_leave_attention(Hashtable _)
    {
        LayoutMgr.Instance.ClosePanel(LogicModuleIndex.eLM_PanelMask);
        GameServerManager.Instance.PauseOrResume(isPause: false, isForce: false, PauseHolder.Question);
    }

    /// <summary>
    /// Handles action_give_up as well, so a change here affects both messages. It only closes the
    /// mask and switches the scene.
    /// </summary>
    static void action_temp_leave(Hashtable _)
    {
        LayoutMgr.Instance.ClosePanel(LogicModuleIndex.eLM_PanelMask);
        CGlobalCommonMgr.SwitchGameScene(isSLG: true);
    }

    static void action_test_mode_skill_btn_click(Hashtable table)
    {
        var id = Int(table, "player_id");
        var slot = Int(table, "skill_index");
        // An unknown player_id throws before any skill is used. A hero without m_AiPlayer uses the
        // skill with a null target.
        var hero = CPlayerMgr.Get(id) ?? throw new ArgumentException($"no hero of the battle has the player_id {id}");
        hero.PlayerUseSkillByIndex(slot, hero.m_AiPlayer?.GetCurEnemy(), isPVP: true);
    }

    static void action_test_mode_max_hp(Hashtable table)
    {
        var hp = Int(table, "hp");
        var isLeft = Bool(table, "is_left");
        foreach (var hero in CPlayerMgr.All())
        {
            // True selects the heroes of PlayerSide, false those of every other camp. The chosen
            // ones get hp as both maximum and current value.
            if (isLeft != (hero.getCampId() == CCreature.PlayerSide)) continue;
            hero.SetPropNum(CreatureProp.CREATURE_PROPID_HPMAXCUR, hp);
            hero.SetPropNum(CreatureProp.CREATURE_PROPID_HPCUR, hp);
        }
    }
}
