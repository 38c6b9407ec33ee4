-- Commands that must reach the server, such as a victory. Each stays in a file until it is answered, so neither a lost connection nor a
-- reload loses it. The server may hear one twice, so repeating it must change nothing.
local json, failure, messages, requests = require "rapidjson", require "shared.failure", require "shared.messages", require "shared.requests"

local outbox = {}

local FILE = ZVUtil.GetPersistentDataPath() .. "outbox.json"
local CONNECTED = "2"
local FIRST_REFUSAL, LAST_REFUSAL = 100, 9999           -- the codes by which the game's rules refuse; after any other, a new try may work

local waiting = {}          -- { command, param }, the oldest first

local function save()
    return CFileUtil.SaveFileWithSpare(FILE, json.encode(waiting)) == 0
end

-- An entry that is no command would fail every delivery, and so every start.
local function read_file()
    local text = CFileUtil.LoadFileWithSpare(FILE)
    local is_read, saved = pcall(json.decode, text == "" and "[]" or text)
    local is_damaged = not is_read or type(saved) ~= "table"
    for _, entry in ipairs(is_damaged and {} or saved) do
        if type(entry) == "table" and type(entry.command) == "string" and type(entry.param) == "table" then
            table.insert(waiting, entry)
        else
            is_damaged = true
        end
    end
    if is_damaged then ZVUtil.LogError(FILE .. " and its spare copy are damaged. Commands may be lost; the file held: " .. text) end
end

-- Keeps a command for the next delivery. What the optional function keep_more keeps reaches the file in the same write.
function outbox.keep(command, param, keep_more)
    table.insert(waiting, { command = command, param = param })
    if keep_more then failure.isolate(keep_more) end
    if not save() then outbox.deliver({ quiet = true }) end         -- with a full disk, only the server can keep it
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
    read_file()
    -- The box for a full disk ends the program. The player may have made room before he presses its button.
    MsgManager.AddListener("system:action_disk_full_call_back", function()
        if waiting[1] then save() end
    end)
    messages.listen("net:action_net_status_update", function(status)
        if status == CONNECTED then outbox.deliver({ quiet = true }) end
    end)
    outbox.deliver({ quiet = true, done = done, failed = done })
end

return outbox
