-- The window at a battle's end. Closing it leaves the battle.
local texts, top_bar, windows = require "shared.texts", require "top_bar", require "shared.windows"

local result = { name = "BattleResult", layer = "Dialog" }

local prize                 -- nil after a defeat

function result.close()
    ZVUtil.BroadcastMsgToCsharp("RIZIridAved:action_rpg_finished", "")
end

function result.open()
    ZVUINew.SetActiveSelf(prize ~= nil, result.root, "frame/won")
    ZVUINew.SetActiveSelf(prize == nil, result.root, "frame/lost")
    if prize then ZVUINew.SetTextOneStr("+" .. texts.number(prize.gold), result.root, "frame/won/prize/label") end
    SoundManager.PlayAsync(prize and "victory" or "defeat", true, false, 0)
end

-- Claims a prize and closes the screen. The part of its window has "prize/icon" and a hidden "btn_close":
-- if the server doesn't answer, the player can try again, or go on and get the prize once the server is back.
function result.claim(screen, part, won_prize, button)
    won_prize.claim({
        button = button,
        done = function()
            if not screen.root then return end
            windows.close(screen)
            SoundManager.PlayAsync("reward", true, false, 0)
            top_bar.fly("gold", part:Find("prize/icon"))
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

-- A prize has `gold`, and `claim(options)`, which sends a request with these options.
function result.show(won_prize)
    prize = won_prize
    windows.open(result)
end

return result
