-- Both directions between the scripts and the fight game.
local json = require "rapidjson"

-- The fight game asks for its texts here.
DataDocm = {}
function DataDocm.GetFieldCustom(document, id)
    return document == "doc_fightgame" and id == 1043 and "Loading" or ""
end

-- The functions that the fight game calls. FGLua.Init looks them up once.
FGCSharpCallLua = {}
local answers = { CurShotsOver = 0, GetCanShowFirstSkillGuide = true, GetAcceRealValue = 2 }
local HOOKS = {
    "EnterFightGame", "BeginShot", "StartGame", "StartEditClient", "OnBattleMainViewShow", "TryShowGuide", "CurShotsOver",
    "GetCanShowFirstSkillGuide", "GetAcceRealValue",
}
for _, name in ipairs(HOOKS) do
    FGCSharpCallLua[name] = function()
        print("Call " .. name)
        return answers[name]
    end
end
function FGCSharpCallLua.SetPlayer(row, hp) print(("Call SetPlayer: %s with %d health"):format(row.Name, hp)) end
function FGCSharpCallLua.AddMonster(row, hp) print(("Call AddMonster: %d with %d health"):format(row.ID, hp)) end

local function send(key, value)
    ZVUtil.BroadcastMsgToCsharp(key, type(value) == "table" and json.encode(value) or value or "")
end

local archer = { m_id = 1, m_level = 1, m_star = 0, m_hero_func_type = 1, m_skill_lv = { 1, 1, 1, 0, 0, 0 } }
local herbalist = { m_id = 3, m_level = 1, m_star = 0, m_skill_lv = { 1, 1, 1, 0, 0, 0 }, hp = 5000, energy = 2500 }
local card = { id = 1, level = 1, star = 0, battle_index = 1, skill_lv = { 1, 1, 1, 0, 0, 0 } }

-- Each start replaces the one before, and leaving drops the last, so none of these battles begins.
local function tour()
    send("SLGMainCity:action_expedition_battle", {
        m_id = 1, m_monster_id = 1, m_battle_lv = 1, m_force_limit = 0, seed = 7, hero_list = { archer, herbalist },
    })
    send("SLGMainCity:action_arena_battle", { atk_hero_list = { card }, def_hero_list = { card }, seed = 7 })
    send("SLGMainCity:action_attck_Betabuilding", { m_id = 101, m_result = 1 })
    send("user:action_playstart_timeline")
    send("RIZIridAved:action_close_leave_attention")
    send("RIZIridAved:action_rpg_finished")
    send("RIZIridAved:action_temp_leave")

    send("user:action_continue_timeline")
    send("user:action_guidetocsharp", { m_param = { param = 1002 } })
    send("SLGMainCity:action_load_enemy", "1")
    send("SLGMainCity:action_guide_order", "2")
    send("SLGMainCity:action_clear_building_cache")
    send("user:action_play_story_graph", "chapter_1")
    send("user:action_init_hide_all_story_text")
    send("user:action_set_story_text", { target_trans = "title", target_text = "The ferry", show_time = 1 })
    send("user:action_set_story_text_font", { target_trans = "title", r = 1, g = 1, b = 1, size = 32 })
    send("user:action_hide_story_text", { target_trans = "title", hide_time = 1 })
    send("user:action_hide_story_root")

    -- The click on the tavern replaces this cutscene by the next.
    local timelines = ZorvGame.TimelineManager.Instance
    timelines:SetSLGTimelineRoot(SceneObject("city_axis").Transform, nil)
    timelines:PlayTimeLineByLua(1023, Vector3.Zero, Vector3.Zero, nil, 0, false, nil)

    -- These three answer with a notice later.
    send("user:action_show_areafight", "12")
    send("SLGMainCity:action_click_chat", "7")
    send("SLGMainCity:action_recruit_building", { m_id = 200, m_pos = 3, m_building_id = 14 })
end

local steps = {
    tour = tour,
    start = function()
        ZorvGame.TimelineManager.Instance:CloseAllTimeline()
        print("Stage 1 needs " .. ZVUtil.GetDownloadAssetListBySceneId(1, { 1 })[0])
        send("SLGMainCity:action_attck_building", { m_id = 1, hero_list = { archer } })
    end,
    fighting = function()
        ZVUtil.BroadcastMsgToCsharpWithParam("user:action_test_mode_max_hp", { hp = 999999, is_left = true })
        ZVUtil.BroadcastMsgToCsharpWithParam("user:action_test_mode_skill_btn_click", { player_id = 0, skill_index = 1 })
    end,
    leave = function() send("RIZIridAved:action_give_up") end,
    reload = function() MsgManager.Broadcast("system:reload") end,
}

function Main()
    ZorvGame.FGLua.Init()
    ZVUtil.SetBroadcastMsgToLuaCbk(function(key, text) print(("Notice %s %s"):format(key, text)) end)
    for name, step in pairs(steps) do MsgManager.AddListener("sample:" .. name, step) end
end
