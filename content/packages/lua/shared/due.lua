-- Sends commands when their time has come by the server's clock, wherever the player is.
local frames = require "shared.frames"
local requests = require "shared.requests"

local due = {}

local RETRY_SECONDS = 0.5

-- The function `time` answers when the command is due, in the server's milliseconds, or nil for never; `param` answers its parameters then.
-- A command that is still due after its answer is sent again, since the server refuses if its clock is slightly behind the client's.
function due.add(command, time, param)
    local is_open = false
    local pause = 0
    local function answered()
        is_open = false
        pause = RETRY_SECONDS
    end
    frames.add(function(_, seconds)
        pause = pause - seconds
        local moment = time()
        if is_open or pause > 0 or not moment or TimerManager.GameTimeMs < moment then return end
        if not NetSocketProtocol.IsConnected() then return end
        is_open = true
        requests.send(command, param(), { quiet = true, done = answered, failed = answered })
    end)
end

return due
