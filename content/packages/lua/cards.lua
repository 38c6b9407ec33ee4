-- The card battle: the player arranges the team on its five places, and both sides then fight by themselves.
local battle = require "battle"
local card_field = require "cards.field"
local card_result = require "cards.result"
local json = require "rapidjson"
local frames = require "shared.frames"
local messages = require "shared.messages"
local sounds = require "shared.sounds"
local tables = require "shared.tables"
local texts = require "shared.texts"
local waiting = require "shared.waiting"
local windows = require "shared.windows"

local cards = { name = "Cards", layer = "Main" }

local DRAG_HINT, TAKEN_PLACE, FREE_PLACE = 623, 624, 625         -- text ids
local FADE_SECONDS = 0.3
local RELOAD_SECONDS = 0.3          -- how long the screen stays black while the battle loads the field anew
local CHEER_SECONDS = 2

local is_listening, is_running
local shown_seconds                 -- on the clock; nil until the fight has begun
local output                        -- the battle's report
local timer

local function mask()
    return ZorvGame.MaskMgr.Instance
end

local function restart_timer(seconds, action)
    if timer then timer:Kill() end
    timer = frames.after(seconds, action)
end

local function fade_in()
    mask():ShowFadeOutEffect(function() mask():HideMask() end, FADE_SECONDS)
end

local function hint(text)
    ZVUINew.SetTextOneStr(text, cards.root, "formation/heading/hint")
end

local function tell_place(text)
    local place = tonumber(text)
    local hero = card_field.hero_on(place)
    hint(hero and texts.get(TAKEN_PLACE, place, texts.field("doc_hero", hero.id, "name")) or texts.get(FREE_PLACE, place))
end

local function swap(text)
    local places = json.decode(text)
    card_field.swapped(places.index1, places.index2)
    sounds.play("click_common")
end

local function show_time(text)
    local seconds = math.ceil(json.decode(text).rest_time)
    if seconds == shown_seconds then return end
    if not shown_seconds then
        SoundManager.Stop("bgm_town", FADE_SECONDS)             -- the battle's own has just begun
        restart_timer(RELOAD_SECONDS, fade_in)
    end
    shown_seconds = seconds
    ZVUINew.SetActiveSelf(true, cards.root, "clock")
    ZVUINew.SetTextOneStr(("%d:%02d"):format(seconds // 60, seconds % 60), cards.root, "clock/label")
end

local function take_output(text)
    output = json.decode(text)
    restart_timer(CHEER_SECONDS, function() battle.show_result(output.result == 1) end)
end

local function show_result(prize)
    windows.close(cards)
    card_result.show(output, prize)
end

local function clean_up()
    is_running = false
    if timer then timer:Kill() end
    windows.close(cards, true)
    waiting.lift_curtain()
    card_field.close()
    mask():HideMask()
end

local function listen()
    is_listening = true
    for action, listener in pairs({
        onclick_battlefield_pos = tell_place,
        battle_field_drag_begin = function() hint(texts.get(DRAG_HINT)) end,
        battle_field_swap = swap,
        rpg_update_rest_time = show_time,
        pvp_battle_output = take_output,
        open_maincity = clean_up,
    }) do
        messages.listen("user:action_" .. action, function(text)
            if is_running then listener(text) end
        end)
    end
end

local function form_up(hero_list)
    local heroes = {}
    for number, hero in ipairs(hero_list) do heroes[number] = { id = hero.m_id, level = hero.m_level, skill_lv = hero.m_skill_lv } end
    is_running = true
    shown_seconds = nil
    output = nil
    mask():ShowBlackMask()
    card_field.open(heroes, function() windows.open(cards) end)
end

local function fight()
    if not is_running then return end           -- another finger was on the button that leads back
    local request, models = card_field.hand_over()
    request.seed = tables.get("battle").number
    local message = Hashtable()
    message.str = json.encode(request)
    message.ent_info = models
    ZVUtil.BroadcastMsgToCsharpWithParam("SLGMainCity:action_arena_battle", message)
end

function cards.open()
    hint(texts.get(DRAG_HINT))
    ZorvGame.BattleFieldMgr.Instance:PrepareComplete()
    mask():HideMask()
    waiting.lift_curtain()
end

function cards.btn_back()
    ZorvGame.CGlobalCommonMgr.SwitchGameScene(true)
end

function cards.btn_fight()
    ZVUINew.SetActiveSelf(false, cards.root, "formation")
    card_field.fade_markers()
    mask():ShowFadeInEffect(fight, FADE_SECONDS)
end

-- Once the town is back, done gets "won", "lost" or "left". The optional function won is that of battle.start.
function cards.start(done, won)
    if not is_listening then listen() end
    battle.start({ stage = card_field.SCENE, send = form_up, show_result = show_result, won = won, lifts_curtain = true }, done)
end

return cards
