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

local COVER_SECONDS = 1     -- until the loading panel shows its picture, which is also the curtain's

local current               -- the running battle: { options, done, outcome }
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

local function finish()
    local finished = current
    current = nil
    if finished.tries_again then return battle.start(finished.options, finished.done) end
    waiting.lift_curtain()
    notice.release_news()
    if finished.done then finished.done(finished.outcome or "left", finished.is_over == true) end
end

-- Every end leads here, also that of a battle which couldn't start.
local function return_to_town()
    if not current or current.is_over then return end
    current.is_over = true
    controls.stop()
    windows.close(leave)
    result.forget()
    if not current.tries_again then waiting.lift_curtain() end
    windows.show_all()
    SoundManager.PlayBGAsync("bgm_town")
    if current.outcome ~= "won" then requests.send("battle_end", report(current.outcome or "left"), { quiet = true }) end
    frames.next(finish)         -- the client tears the battle down after this message
end

local function ask_to_leave()
    if current then windows.open(leave) end
end

-- The next try begins once the lost battle is left. The curtain hides the town meanwhile.
local function try_again()
    current.tries_again = true
    waiting.close_curtain()
end

-- Ends the running battle with its result window. The fight game reports the end of ordinary battles by itself.
function battle.show_result(is_won)
    if not current or current.outcome then return end
    current.outcome = is_won and "won" or "lost"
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
    SoundManager.Stop("bgm_town", 0)
    controls.start(heroes)
    if not options.lifts_curtain then frames.after(COVER_SECONDS, waiting.lift_curtain) end
    if options.send then return options.send(heroes) end
    local request = { m_id = options.stage, m_battle_type = battle.WORLD_MAP, hero_list = heroes, seed = tables.get("battle").number }
    ZVUtil.BroadcastMsgToCsharp("SLGMainCity:action_attck_building", json.encode(request))
end

-- Options: `stage` is the map's id, and `team` a list of hero ids in place of the player's team. For other kinds of battle,
-- `send(hero_list)` sends the start message, and `show_result` stands in for result.show. With `lifts_curtain`, the caller lifts the
-- curtain that hides the way into the battle.
-- `won()` runs at a victory, before the result shows; what it keeps in the outbox goes out with the claim.
-- Once the town is back, done gets "won", "lost" or "left"; the last also if the server didn't allow the battle, and then its second
-- argument is false. During a battle, nothing happens.
function battle.start(options, done)
    if current then return end
    prepare()
    current = { options = options, done = done }
    waiting.close_curtain()
    notice.hold_news()
    local function ask()
        requests.send("battle_start", { stage = options.stage }, { done = function() enter(options) end, failed = finish })
    end
    outbox.deliver({ done = ask, failed = finish })         -- the server pays only for the newest battle
end

-- How well the battle was won that has just ended, from 1 to 3.
battle.stars = result.stars

-- True from start() until its callback.
function battle.is_running()
    return current ~= nil
end

return battle
