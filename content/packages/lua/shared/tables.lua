-- The server's tables and the static files, as Lua tables.
local json = require "rapidjson"
local failure = require "shared.failure"

local tables = {}

local newest, watchers, static = {}, {}, {}
local trims = {}
local missed = {}           -- what has been left out
local received = {}         -- the text in which each table came last
local changes = 0

-- Takes all waiting versions out of the client's store. Each is whole, so only the last one is read.
local function take(name)
    local last
    for item in function() return BinDatabase.PopTable(name) end do last = item end
    if not last then return end

    local text = JSONObject(last.m_data, true):print()
    if text ~= received[name] then changes = changes + 1 end
    received[name] = text
    local before = newest[name]
    newest[name] = json.decode(text)
    if trims[name] then failure.isolate(trims[name], newest[name], before) end
    for _, watcher in ipairs(watchers[name]) do failure.isolate(watcher, newest[name]) end
end

-- The server's tables may be newer than this game, or older than its content. So a table's owner has each version trimmed before anybody
-- sees it: `trim` takes out the rows for which this game lacks something, such as a text. They count from the first start that finds it. It
-- also gets the version before, if any, for rows that the game can't do without.
function tables.trim(name, trim)
    trims[name] = trim
end

-- Leaves only those rows of a list for which is_kept says yes. For trims.
function tables.keep(list, is_kept)
    for number = #list, 1, -1 do
        if not is_kept(list[number]) then table.remove(list, number) end
    end
end

-- For trims, about what a row needs. If the game lacks it, the log tells once that the row is left out, and why. Returns has_it.
function tables.check(has_it, row, why)
    if not has_it and not missed[row] then
        missed[row] = true
        ZVUtil.LogWarning(("%s is left out, because %s."):format(row, why))
    end
    return has_it
end

-- Calls the watcher with each new version of a table, and at once if one has come already.
function tables.watch(name, watcher)
    watchers[name] = watchers[name] or {}
    table.insert(watchers[name], watcher)
    if newest[name] then watcher(newest[name]) else take(name) end
end

-- The newest version of a watched table; nil until one has come.
function tables.get(name)
    return newest[name]
end

-- How often a watched table has come with something new.
function tables.changes()
    return changes
end

-- The names of the watched tables that have come.
function tables.names()
    local names = {}
    for name in pairs(newest) do table.insert(names, name) end
    return names
end

-- The contents of content/packages/static_files/NAME.static.json.
function tables.static(name)
    static[name] = static[name] or json.decode(assert(ZVUtil.GetStaticFile(name .. ".bytes"), "There is no static file " .. name))
    return static[name]
end

-- Tables that nobody watches stay in the store, where compiled code reads them.
function tables.start()
    BinDatabase.SetTableSeqCbk(function(name)
        if watchers[name] then take(name) end
    end)
end

return tables
