-- Sends commands to the game server. The tables of an answer have reached their watchers before its callback runs.
--
-- After a lost answer or a refusal, the server may have got further than the tables here, or its clock was set back. So the tables are then
-- requested anew, and a heartbeat brings the time. A server that was started anew may even have other content: then the list of packages
-- comes, too, and the client offers a reload if it has older ones.
--
-- The server may have carried out a command whose answer was lost. So that command stays open until the new tables tell. If they have
-- changed, it counts as done; otherwise the player reads that there was no connection.
local json = require "rapidjson"
local failure = require "shared.failure"
local frames = require "shared.frames"
local messages = require "shared.messages"
local notice = require "shared.notice"
local tables = require "shared.tables"
local taps = require "shared.taps"
local texts = require "shared.texts"
local waiting = require "shared.waiting"

local requests = {}

local NO_CONNECTION, REFUSED = 1, 2         -- text ids
local WAITING_ALPHA = 0.5
local CONNECTED = "2"
local PACKAGES = "op_new_meta"
local DOUBT_SECONDS = 2     -- how long a command stays open while there is no connection
local FIRST_REFUSAL, LAST_REFUSAL = 100, 9999           -- the codes by which the game's rules refuse; after any other, a new try may work

requests.FAILED = 2                         -- the code of a server that has a mistake in the command, or in a table
local NOT_SAVED = 3                         -- the code of a server that can't save the player; also the id of a built-in text

local is_stopped = false
local is_behind             -- an answer was lost
local is_refreshing
local doubts = {}           -- the commands whose answers were lost, until the new tables tell: { options, changes }

function requests.is_refusal(code)
    return code >= FIRST_REFUSAL and code <= LAST_REFUSAL
end

-- What runs in the background keeps nobody from playing, so only the log has its failure.
local function tell_mistake(command, reason, is_quiet)
    local text = ("The server's command %s failed: %s"):format(command, reason)
    if is_quiet then ZVUtil.LogError(text) else failure.tell(text) end
end

local function text_of(failed, is_lost, refusals)
    local code = failed.m_err_code
    if is_lost then return texts.get(NO_CONNECTION) end
    if code == NOT_SAVED then return LoginModel.GetAccountErrLabel(NOT_SAVED) end
    return texts.get(refusals and refusals[code] or REFUSED, code)
end

local function block(options, is_blocked)
    local button = options.button
    -- Whoever had to wait may be pressing on, and the answer may have given the button another meaning.
    if button and not is_blocked and waiting.is_shown() then taps.wait() end
    if not options.quiet then
        if is_blocked then waiting.begin() else waiting.finish() end
    end
    ZVUINew.SetComponentEnable("ZVUIEvent", not is_blocked, button)
    if is_blocked then return ZVUINew.SetPanelAlpha(WAITING_ALPHA, button) end
    -- A screen that has changed meanwhile may have dimmed the button itself.
    local look = ZVUINew.GetComponent("CanvasGroup", button)
    if look and math.abs(look.Alpha - WAITING_ALPHA) < 0.01 then look.Alpha = 1 end
end

-- After several lost answers nobody knows which of the commands have changed the tables. So none counts as done, and the player sees in the
-- tables what has come of them.
local function settle()
    if is_stopped then return end
    local settled = doubts
    doubts = {}
    for _, doubt in ipairs(settled) do
        block(doubt.options, false)
        if tables.changes() == doubt.changes then
            notice.show(texts.get(NO_CONNECTION))
        elseif #settled == 1 and doubt.options.done then
            failure.action(doubt.options.done)()
        end
    end
end

local function refresh()
    if is_refreshing then return end
    is_behind = false
    is_refreshing = true
    BinDatabase.m_sync_precise_time_cost = math.maxinteger         -- or the time would count only if it came quicker than ever before
    NetSocketProtocol.HeartBeatStart()
    local function finish() is_refreshing = false end
    local function go_on()
        finish()
        settle()
    end
    requests.send("login_get", { list = tables.names() }, { quiet = true, done = go_on, failed = finish })
end

-- Options: `button` takes no clicks until the answer, `done` runs after a success, and `failed(code)` after a failure, which is also shown
-- as a notice unless the request is `quiet`; a quiet one also shows no waiting sign. `refusals` has text ids for codes of which the notice
-- can say more than the number. `service` is a PackageType, for what isn't a game command.
function requests.send(command, param, options)
    options = options or {}
    local request = NetReq(command, options.service or PackageType.CLIENT__COMMAND_REQ, 0)
    request:AddJsonParam(json.encode(param))
    request.m_suc_callback = function()
        if is_stopped then return end
        block(options, false)
        if options.done then failure.action(options.done)() end
    end
    -- A callback that used the variable `request` would keep the request and its answer in memory for good, so this one takes its argument.
    request.m_fail_callback = function(failed)
        if is_stopped then return end
        local is_lost = failed.m_is_time_out or failed.m_err_code == NetSocketProtocol.NET_ERR
        is_behind = is_behind or is_lost
        -- Whoever has a `failed` can't go on without the answer itself.
        if is_lost and failed.m_send_time > 0 and not (options.quiet or options.failed or options.service) then
            local open = doubts
            table.insert(open, { options = options, changes = tables.changes() })
            return frames.after(DOUBT_SECONDS, function()
                if doubts == open then settle() end
            end)
        end
        block(options, false)
        if failed.m_err_code == requests.FAILED then tell_mistake(command, failed.m_err_msg, options.quiet) end
        if not options.quiet then notice.show(text_of(failed, is_lost, options.refusals)) end
        if options.failed then failure.action(options.failed)(failed.m_err_code) end
        if requests.is_refusal(failed.m_err_code) then refresh() end
    end
    block(options, true)
    NetSocketProtocol.AddRequest(request)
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
    messages.listen("net:action_net_status_update", function(status)
        if status == CONNECTED and is_behind then refresh() end
    end)
    NetSocketProtocol.SetOnServerRestart(function()
        refresh()
        requests.send("login_get", { list = { PACKAGES } }, { quiet = true })
    end)
end

-- A reload fails the open requests only when the next run has begun, and their callbacks must not act on that run.
function requests.stop()
    is_stopped = true
    NetSocketProtocol.SetOnServerRestart(nil)
end

return requests
