-- What happens when a script, the login or a command on the server fails.
local failure = {}

local ACTION_FAILED = 10101         -- a built-in text

-- While the game's files are being edited, the client opens a box for this.
function failure.tell(text)
    ZVUtil.LogError(text)
    local failed = Hashtable()
    failed.reason = text
    MsgManager.Broadcast("system:action_script_error", failed)
end

local function report(problem)
    failure.tell(debug.traceback(tostring(problem), 2))
end

-- Calls one of several listeners. An error in it is reported, and doesn't keep the others from their turn.
function failure.isolate(listener, ...)
    xpcall(listener, report, ...)
end

-- Opens the client's box with the text for an error code. Its button starts the game again.
function failure.offer_restart(code, reason)
    local failed = Hashtable()
    failed.err_code = code
    failed.reason = reason
    MsgManager.Broadcast("system:action_failed", failed)
end

-- Wraps what a click, an answer or a message sets off. An error in it may leave the player between two places, so the box offers a way out.
function failure.action(run)
    return function(...)
        local is_good, text = xpcall(run, debug.traceback, ...)
        if is_good then return end
        failure.offer_restart(ACTION_FAILED, tostring(text))
        error(text, 0)
    end
end

return failure
