-- The window at a battle's end. Closing it leaves the battle.
local advice = require "battle.advice"
local frames = require "shared.frames"
local sounds = require "shared.sounds"
local texts = require "shared.texts"
local top_bar = require "top_bar"
local windows = require "shared.windows"

local result = { name = "BattleResult", layer = "Dialog", leaves_scene = true }

local NOBODY_FELL, ONE_FELL, MANY_FELL = 152, 160, 161          -- text ids
local STARS, MISSING_STAR = 3, "#ffffff30"
local CHEER_SECONDS = 2
local CURTAIN_SECONDS = 0.3
local FADE_SECONDS = 0.5

local prize                 -- nil after a defeat
local try_again             -- only after a defeat
local timer
local tune

-- Each hero who fell costs a star of a victory, but the first star is safe.
function result.stars()
    return math.max(1, STARS - ZorvGame.BattleReview.Fallen)
end

local function show_victory(part)
    local fallen = ZorvGame.BattleReview.Fallen
    ZVUINew.SetTextOneStr(texts.get(fallen == 0 and NOBODY_FELL or fallen == 1 and ONE_FELL or MANY_FELL, fallen), part, "fallen")
    for star = result.stars() + 1, STARS do ZVUINew.SetColor(MISSING_STAR, part, "star_" .. star) end
    ZVUINew.SetTextOneStr("+" .. texts.number(prize.gold), part, "prize/label")
end

-- Plays the tune for a battle's result. It fades out when a window with this module's close() goes.
function result.play_tune(is_won)
    tune = is_won and "victory" or "defeat"
    sounds.play(tune)
end

function result.close()
    SoundManager.Stop(tune, FADE_SECONDS)
    ZVUtil.BroadcastMsgToCsharp("RIZIridAved:action_rpg_finished", "")
end

function result.open()
    ZVUINew.SetActiveSelf(prize ~= nil, result.root, "frame/won")
    ZVUINew.SetActiveSelf(prize == nil, result.root, "frame/lost")
    if prize then
        show_victory(result.root:Find("frame/won"))
    else
        ZVUINew.SetTextOneStr(advice.after_defeat(), result.root, "frame/lost/advice")
    end
    result.play_tune(prize ~= nil)
end

-- Claims a prize and closes the screen. The part of its window has "prize/icon" and a hidden "btn_close":
-- if the server doesn't answer, the player can try again, or go on and get the prize once the server is back.
function result.claim(screen, part, won_prize, button)
    won_prize.claim({
        button = button,
        done = function()
            if not screen.root then return end
            windows.close(screen)
            sounds.play("reward")
            if won_prize.gold > 0 then top_bar.fly("gold", part:Find("prize/icon")) end
        end,
        failed = function() ZVUINew.SetActiveSelf(true, part, "btn_close") end,
    })
end

function result.btn_claim(button)
    result.claim(result, result.root:Find("frame/won"), prize, button)
end

function result.btn_continue()
    windows.close(result)
end

-- The lost battle stays in sight until the curtain has closed.
function result.btn_again()
    try_again()
    timer = frames.after(CURTAIN_SECONDS, function() windows.close(result) end)
end

-- A prize has `gold`, and `claim(options)`, which sends a request with these options. Before it shows, the heroes cheer for a moment.
-- After a defeat there is none, but the function `again`, which has the same battle follow once this one is left.
function result.show(won_prize, again)
    prize = won_prize
    try_again = again
    if prize then timer = frames.after(CHEER_SECONDS, function() windows.open(result) end) else windows.open(result) end
end

-- The battle has been left, perhaps while the heroes were still cheering.
function result.forget()
    if timer then timer:Kill() end
end

return result
