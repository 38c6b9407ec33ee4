-- Commands that must reach the server, such as a victory. Each stays in a file until it is answered, so neither a lost connection nor a
-- reload loses it. The server may hear one twice, so repeating it must change nothing.
local json = require "rapidjson"
local failure = require "shared.failure"
local messages = require "shared.messages"
local requests = require "shared.requests"

local outbox = {}

local FILE = ZVUtil.GetPersistentDataPath() .. "outbox.json"
local CONNECTED = "2"
local UNKNOWN = 1                       -- the code of a server that doesn't know the command

local waiting = {}          -- { command, param, is_aside }, the oldest first; one that is aside waits for the next start

local function save()
    return CFileUtil.SaveFileWithSpare(FILE, json.encode(waiting)) == 0
end

-- The next command to send; nil once only those are left that were put aside.
local function next_entry()
    for _, entry in ipairs(waiting) do
        if not entry.is_aside then return entry end
    end
end

local function remove(entry)
    for i, other in ipairs(waiting) do
        if other == entry then return table.remove(waiting, i) end
    end
end

-- An entry that is no command would fail every delivery, and so every start.
local function read_file()
    local text = CFileUtil.LoadFileWithSpare(FILE)
    local is_read, saved = pcall(json.decode, text == "" and "[]" or text)
    local is_damaged = not is_read or type(saved) ~= "table"
    for _, entry in ipairs(is_damaged and {} or saved) do
        if type(entry) == "table" and type(entry.command) == "string" and type(entry.param) == "table" then
            entry.is_aside = nil            -- the server may have been mended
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
    local first = next_entry()
    if not first then return options.done and options.done() end

    local function go_on()
        if remove(first) then save() end        -- another delivery may have been quicker
        outbox.deliver(options)
    end
    local function failed(code)
        if requests.is_refusal(code) then return go_on() end
        if code ~= UNKNOWN and code ~= requests.FAILED then return options.failed and options.failed(code) end
        ZVUtil.LogWarning(("The server can't take the command %s (code %d). It is put aside until the next start: %s")
            :format(first.command, code, json.encode(first.param)))
        first.is_aside = true
        outbox.deliver(options)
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
    -- The player has made room on the disk and pressed "Try again".
    MsgManager.AddListener("system:action_disk_full_call_back", function()
        if waiting[1] then save() end
    end)
    messages.listen("net:action_net_status_update", function(status)
        if status == CONNECTED then outbox.deliver({ quiet = true }) end
    end)
    outbox.deliver({ quiet = true, done = done, failed = done })
end

return outbox
