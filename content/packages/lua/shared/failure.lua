-- What happens when a script or the login fails.
local failure = {}

local ACTION_FAILED = 10101         -- a built-in text

local function log(problem)
    ZVUtil.LogError(debug.traceback(tostring(problem), 2))
end

-- Calls one of several listeners. An error in it is logged, and doesn't keep the others from their turn.
function failure.isolate(listener, ...)
    xpcall(listener, log, ...)
end

-- Opens the client's box with the text for an error code. Its button starts the game again.
function failure.offer_restart(code, detail)
    local box = Hashtable()
    box.content = LoginModel.GetAccountErrLabel(code) .. (detail and "\n" .. detail or "")
    box.ok_callback = "Error:action_err_reload"
    MsgManager.Broadcast("Error:action_open", box)
end

-- Wraps what a click, an answer or a message sets off. An error in it may leave the player between two places, so the box offers a way out.
function failure.action(run)
    return function(...)
        local is_good, text = xpcall(run, debug.traceback, ...)
        if is_good then return end
        failure.offer_restart(ACTION_FAILED)
        error(text, 0)
    end
end

return failure
