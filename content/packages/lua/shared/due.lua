-- Sends commands when their time has come by the server's clock, wherever the player is.
local frames = require "shared.frames"
local requests = require "shared.requests"

local due = {}

local RETRY_SECONDS = 0.5
local REPAIR_SECONDS = 10       -- until the next try after the server itself had a problem, such as a full disk

local function is_problem(code)
    return code ~= NetSocketProtocol.NET_ERR and not requests.is_refusal(code)
end

-- The function `time` answers when the command is due, in the server's milliseconds, or nil for never; `param` answers its parameters then.
-- A command that is still due after its answer is sent again, since the server refuses if its clock is slightly behind the client's.
function due.add(command, time, param)
    local is_open = false
    local pause = 0
    local function wait(seconds)
        is_open = false
        pause = seconds
    end
    frames.add(function(_, seconds)
        pause = pause - seconds
        local moment = time()
        if is_open or pause > 0 or not moment or TimerManager.GameTimeMs < moment then return end
        if not NetSocketProtocol.IsConnected() then return end
        is_open = true
        requests.send(command, param(), {
            quiet = true,
            done = function() wait(RETRY_SECONDS) end,
            failed = function(code) wait(is_problem(code) and REPAIR_SECONDS or RETRY_SECONDS) end,
        })
    end)
end

return due
