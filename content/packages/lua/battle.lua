-- Plays a battle from its start to its result. The server gives each battle a number, which is also its seed, and pays once for a number
-- that was won.
local controls = require "battle.controls"
local leave = require "battle.leave"
local result = require "battle.result"
local json = require "rapidjson"
local frames = require "shared.frames"
local messages = require "shared.messages"
local notice = require "shared.notice"
local outbox = require "shared.outbox"
local requests = require "shared.requests"
local tables = require "shared.tables"
local team = require "shared.team"
local waiting = require "shared.waiting"
local windows = require "shared.windows"

local battle = {}

battle.WORLD_MAP = 1        -- the battle type; with any other, the first maps have no leave button

local COVER_SECONDS = 1     -- the curtain's least time

local OUTCOMES = { running = "left", won = "won", lost = "lost", again = "lost" }           -- what leaving the battle in each state means

-- The running battle: { options, done, state }. The state is "running", then "won" or "lost" from the result on, "again" if another try
-- follows, and "over" as soon as the battle is left.
local current
local is_prepared

local function hero_list(ids)
    local rules = tables.static("battle")
    local list = {}
    for place, id in ipairs(ids) do
        local hero = team.hero(id)
        list[place] = { m_id = id, m_level = hero.level, m_star = 0, m_hero_func_type = hero.role, m_skill_lv = rules.skill_levels }
    end
    return list
end

local function report(outcome)
    return { number = tables.get("battle").number, outcome = outcome }
end

-- A client that is older than the server lacks this function.
local awaits_picture = ZorvGame.CGlobalCommonMgr.AwaitsLoadingPicture or function() return false end

-- The curtain has the same picture as the loading panel, and so covers that until its own has come.
local function uncover()
    if awaits_picture() then frames.next(uncover) else waiting.lift_curtain() end
end

-- has_begun is false if the server didn't allow the battle.
local function finish(outcome, has_begun)
    local finished = current
    current = nil
    waiting.lift_curtain()
    notice.release_news()
    SoundManager.PlayBGAsync("bgm_town")
    if finished.done then finished.done(outcome, has_begun) end
end

local function refuse()
    finish("left", false)
end

local function start_again()
    local lost = current
    current = nil
    battle.start(lost.options, lost.done)
end

-- Every end leads here, also that of a battle which couldn't start.
local function return_to_town()
    if not current or current.state == "over" then return end
    local tries_again = current.state == "again"
    local outcome = OUTCOMES[current.state]
    current.state = "over"
    controls.stop(true)
    windows.close(leave, true)
    result.forget()
    if not tries_again then waiting.lift_curtain() end
    windows.show_all()
    if outcome ~= "won" then requests.send("battle_end", report(outcome), { quiet = true }) end
    -- The client tears the battle down after this message.
    frames.next(tries_again and start_again or function() finish(outcome, true) end)
end

local function ask_to_leave()
    if current then windows.open(leave) end
end

-- The next try begins once the lost battle is left. The curtain hides the town meanwhile.
local function try_again()
    current.state = "again"
    waiting.close_curtain()
end

-- Ends the running battle with its result window. The fight game reports the end of ordinary battles by itself.
function battle.show_result(is_won)
    if not current or current.state ~= "running" then return end
    current.state = is_won and "won" or "lost"
    controls.stop()
    windows.close(leave)
    local show_result = current.options.show_result or result.show
    if not is_won then return show_result(nil, try_again) end

    -- The victory is safe from here on, also if the player never gets to claim the prize.
    outbox.keep("battle_end", report("won"), current.options.won)
    show_result({ gold = tables.get("battle").gold, claim = outbox.deliver })
end

local function prepare()
    if is_prepared then return end
    is_prepared = true
    tables.watch("battle", function() end)
    messages.listen("user:action_on_leave_btn_clicked", ask_to_leave)
    messages.listen("user:action_rpg_succeed", function() battle.show_result(true) end)
    messages.listen("user:action_rpg_failed", function() battle.show_result(false) end)
    messages.listen("user:action_open_maincity", return_to_town)
    FGCSharpCallLua = controls.hooks            -- the fight game calls this global
    ZorvGame.FGLua.Init()
end

local function enter(options)
    local heroes = hero_list(options.team or team.heroes())
    windows.hide_all()
    controls.start(heroes)
    if not options.lifts_curtain then
        SoundManager.Stop("bgm_town", 0)
        frames.after(COVER_SECONDS, uncover)
    end
    if options.send then return options.send(heroes) end
    local request = { m_id = options.stage, m_battle_type = battle.WORLD_MAP, hero_list = heroes, seed = tables.get("battle").number }
    ZVUtil.BroadcastMsgToCsharp("SLGMainCity:action_attck_building", json.encode(request))
end

-- Options: `stage` is the map's id, and `team` a list of hero ids in place of the player's team. For other kinds of battle,
-- `send(hero_list)` sends the start message, and `show_result` stands in for result.show. With `lifts_curtain`, the caller lifts the
-- curtain that hides the way into the battle, and stops the town's tune.
-- `won()` runs at a victory, before the result shows; what it keeps in the outbox goes out with the claim.
-- Once the town is back, done gets "won", "lost" or "left"; the last also if the server didn't allow the battle, and then its second
-- argument is false. During a battle, nothing happens.
function battle.start(options, done)
    if current then return end
    prepare()
    current = { options = options, done = done, state = "running" }
    waiting.close_curtain()
    notice.hold_news()
    local function ask()
        requests.send("battle_start", { stage = options.stage }, { done = function() enter(options) end, failed = refuse })
    end
    outbox.deliver({ done = ask, failed = refuse })         -- the server pays only for the newest battle
end

-- How well the battle was won that has just ended, from 1 to 3.
battle.stars = result.stars

-- True from start() until its callback.
function battle.is_running()
    return current ~= nil
end

return battle
