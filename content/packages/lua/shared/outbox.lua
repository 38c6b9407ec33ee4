-- Commands that must reach the server, such as a victory. Each stays in a file until it is answered, so neither a lost connection nor a
-- reload loses it. The server may hear one twice, so repeating it must change nothing.
local json, messages, requests = require "rapidjson", require "shared.messages", require "shared.requests"

local outbox = {}

local FILE = ZVUtil.GetPersistentDataPath() .. "outbox.json"
local CONNECTED = "2"
local FIRST_REFUSAL, LAST_REFUSAL = 100, 9999           -- the codes by which the game's rules refuse; after any other, a new try may work

local waiting = {}          -- { command, param }, the oldest first

local function save()
    if waiting[1] then CFileUtil.SaveFile(FILE, json.encode(waiting)) else CFileUtil.DeleteFile(FILE) end
end

-- Keeps a command for the next delivery. What the optional function keep_more keeps reaches the file in the same write.
function outbox.keep(command, param, keep_more)
    table.insert(waiting, { command = command, param = param })
    if keep_more then keep_more() end
    save()
end

-- Sends what is waiting, in order. The options are those of requests.send; `done` runs once nothing is left.
function outbox.deliver(options)
    local first = waiting[1]
    if not first then return options.done and options.done() end

    local function go_on()
        if waiting[1] == first then             -- another delivery may have been quicker
            table.remove(waiting, 1)
            save()
        end
        outbox.deliver(options)
    end
    local function failed(code)
        if code >= FIRST_REFUSAL and code <= LAST_REFUSAL then go_on() elseif options.failed then options.failed(code) end
    end
    requests.send(first.command, first.param, { button = options.button, quiet = options.quiet, done = go_on, failed = failed })
end

function outbox.send(command, param)
    outbox.keep(command, param)
    outbox.deliver({ quiet = true })
end

-- Tries to deliver what the last run has left, and then calls done.
function outbox.start(done)
    local is_read, saved = pcall(json.decode, ZVFileUtil.ExistFile(FILE) and CFileUtil.LoadFile(FILE) or "[]")
    waiting = is_read and type(saved) == "table" and saved or {}
    messages.listen("net:action_net_status_update", function(status)
        if status == CONNECTED then outbox.deliver({ quiet = true }) end
    end)
    outbox.deliver({ quiet = true, done = done, failed = done })
end

return outbox
