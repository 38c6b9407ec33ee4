-- Sends commands to the game server. The tables of an answer have reached their watchers before its callback runs.
local json = require "rapidjson"
local failure = require "shared.failure"
local lost_answers = require "shared.lost_answers"
local notice = require "shared.notice"
local texts = require "shared.texts"
local waiting = require "shared.waiting"

local requests = {}

local REFUSED = 2                                       -- a text id
local FIRST_REFUSAL, LAST_REFUSAL = 100, 9999           -- the codes by which the game's rules refuse; after any other, a new try may work

requests.FAILED = 2                         -- the code of a server that has a mistake in the command, or in a table
local NOT_SAVED = 3                         -- the code of a server that can't save the player; also the id of a built-in text

local is_stopped = false

local function succeed(options)
    waiting.unblock(options)
    if options.done then failure.action(options.done)() end
end

-- What runs in the background keeps nobody from playing, so only the log has its failure.
local function tell_mistake(command, reason, is_quiet)
    local text = ("The server's command %s failed: %s"):format(command, reason)
    if is_quiet then ZVUtil.LogError(text) else failure.tell(text) end
end

local function text_of(code, refusals)
    if code == NOT_SAVED then return LoginModel.GetAccountErrLabel(NOT_SAVED) end
    return texts.get(refusals and refusals[code] or REFUSED, code)
end

local function fail(command, options, code, reason)
    waiting.unblock(options)
    if code == requests.FAILED then tell_mistake(command, reason, options.quiet) end
    if not options.quiet then notice.show(text_of(code, options.refusals)) end
    if options.failed then failure.action(options.failed)(code) end
    if requests.is_refusal(code) then lost_answers.refresh() end
end

-- Options: `button` takes no clicks until the answer, `done` runs after a success, and `failed(code)` after a failure, which is also shown
-- as a notice unless the request is `quiet`; a quiet one also shows no waiting sign. `refusals` has text ids for codes of which the notice
-- can say more than the number. `service` is a PackageType, for what isn't a game command.
function requests.send(command, param, options)
    options = options or {}
    local request = NetReq(command, options.service or PackageType.CLIENT__COMMAND_REQ, 0)
    request:AddJsonParam(json.encode(param))
    request.m_suc_callback = function()
        if not is_stopped then succeed(options) end
    end
    -- A callback that used the variable `request` would keep the request and its answer in memory for good, so this one takes its argument.
    request.m_fail_callback = function(failed)
        if is_stopped then return end
        local code = failed.m_err_code
        if code == NetSocketProtocol.NET_ERR then return lost_answers.take(options, failed.m_send_time > 0) end
        fail(command, options, code, failed.m_err_msg)
    end
    waiting.block(options)
    NetSocketProtocol.AddRequest(request)
end

function requests.is_refusal(code)
    return code >= FIRST_REFUSAL and code <= LAST_REFUSAL
end

-- For what an answer does to a window. It may come late, when the player looks at something else, and that must stay as it is. So the
-- returned function calls `action` only if `subject()` is still what it is now.
function requests.if_still(subject, action)
    local asked = subject()
    return function(...)
        if subject() == asked then action(...) end
    end
end

function requests.start()
    lost_answers.start(requests.send)
end

-- A reload fails the open requests only when the next run has begun, and their callbacks must not act on that run.
function requests.stop()
    is_stopped = true
    lost_answers.stop()
end

return requests
