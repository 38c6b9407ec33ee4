-- Catches up with the game server when an answer was lost.
--
-- The server may then have got further than the tables here, or its clock was set back. So the tables are requested anew, and a heartbeat
-- brings the time. The same follows a refusal. A server that was started anew may even have other content: then the list of packages comes,
-- too, and the client offers a reload if it has older ones.
--
-- The server may have carried out a command whose answer was lost. So that command stays open until the new tables tell. If they have
-- changed, it counts as done; otherwise the player reads that there was no connection.
local failure = require "shared.failure"
local frames = require "shared.frames"
local messages = require "shared.messages"
local notice = require "shared.notice"
local tables = require "shared.tables"
local texts = require "shared.texts"
local waiting = require "shared.waiting"

local lost_answers = {}

local NO_CONNECTION = 1     -- a text id
local CONNECTED = "2"
local PACKAGES = "op_new_meta"
local DOUBT_SECONDS = 2     -- how long a command stays open while there is no connection

local send                  -- requests.send; start() brings it, since that module needs this one
local is_behind             -- an answer was lost since the tables came last
local is_refreshing
local doubts = {}           -- the commands that are still open: { options, changes }

local function request(names, options)
    options.quiet = true
    send("login_get", { list = names }, options)
end

-- After several lost answers nobody knows which of the commands have changed the tables. So none counts as done, and the player sees in the
-- tables what has come of them.
local function settle()
    local settled = doubts
    doubts = {}
    for _, doubt in ipairs(settled) do
        waiting.unblock(doubt.options)
        if tables.changes() == doubt.changes then
            notice.show(texts.get(NO_CONNECTION))
        elseif #settled == 1 and doubt.options.done then
            failure.action(doubt.options.done)()
        end
    end
end

local function keep_open(options)
    local open = doubts
    table.insert(open, { options = options, changes = tables.changes() })
    frames.after(DOUBT_SECONDS, function()
        if doubts == open then settle() end
    end)
end

-- Ends a command without an answer. The options are those of requests.send.
function lost_answers.take(options, was_sent)
    is_behind = true
    -- Whoever has a `failed` can't go on without the answer itself.
    if was_sent and not (options.quiet or options.failed or options.service) then return keep_open(options) end
    waiting.unblock(options)
    if not options.quiet then notice.show(texts.get(NO_CONNECTION)) end
    if options.failed then failure.action(options.failed)(NetSocketProtocol.NET_ERR) end
end

-- Brings the newest tables and the server's time.
function lost_answers.refresh()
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
    request(tables.names(), { done = go_on, failed = finish })
end

function lost_answers.start(send_request)
    send = send_request
    messages.listen("net:action_net_status_update", function(status)
        if status == CONNECTED and is_behind then lost_answers.refresh() end
    end)
    NetSocketProtocol.SetOnServerRestart(function()
        lost_answers.refresh()
        request({ PACKAGES }, {})
    end)
end

function lost_answers.stop()
    doubts = {}
    NetSocketProtocol.SetOnServerRestart(nil)
end

return lost_answers
