-- The sandbox, run first in every environment. It removes access to the outside, and returns helper functions that C# calls in protected
-- mode because they may raise errors. Scripts can't reach the locals of this file.
local log, compile, findModule, isNull, watch, forget = ...
local globals = _G
local error = error
local next = next
local rawget = rawget
local rawlen = rawlen
local rawset = rawset
local select = select
local tonumber = tonumber
local tostring = tostring
local type = type
local concat = table.concat
local find = string.find
local gmatch = string.gmatch
local match = string.match
local traceback, getinfo, collect = debug.traceback, debug.getinfo, collectgarbage

dofile, loadfile = nil, nil
os = { clock = os.clock, date = os.date, difftime = os.difftime, time = os.time }
debug = { traceback = traceback, getinfo = getinfo }
package.loaded.os, package.loaded.debug = os, debug
package.loadlib = nil
package.searchpath = nil
package.path = ""
package.cpath = ""
package.searchers = { package.searchers[1], findModule }      -- the first looks in package.preload
IsNull = isNull

-- A few bytes must not become gigabytes in one call, which the system would answer by ending the client.
local rep, pack, largest = string.rep, string.pack, 64 << 20

local function check(bytes, name)
    if bytes > largest then error("'" .. name .. "' refuses a text of more than " .. (largest >> 20) .. " MiB", 3) end
end

function string.rep(text, count, separator)
    check((#tostring(text) + #tostring(separator or "")) * 1.0 * (tonumber(count) or 0), "rep")
    return rep(text, count, separator)
end

function string.pack(format, ...)
    if type(format) == "string" then
        local bytes = 0.0
        for length in gmatch(format, "c(%d+)") do bytes = bytes + tonumber(length) end
        check(bytes, "pack")
    end
    return pack(format, ...)
end

-- C# knows each coroutine for as long as its companion lives, to find the one whose loop never ends. The companion refers to its coroutine,
-- so Lua frees that only after the finaliser has run.
local create, wrap = coroutine.create, coroutine.wrap
local companions = setmetatable({}, { __mode = "k" })
local companion = { __gc = function(c) forget(c[1]) end }

local function watched(made)
    local new = setmetatable({ false }, companion)
    new[1] = watch(made)
    companions[new[1]] = new
    return made
end

function coroutine.create(f) return watched(create(f)) end
function coroutine.wrap(f) return watched(wrap(f)) end

function print(...)
    local parts = { ... }
    for i = 1, select("#", ...) do parts[i] = tostring(parts[i]) end
    log(concat(parts, "\t"))
end

-- Loads source text only. The original `load` must not be used even here, because a finaliser could find it on the stack.
function load(chunk, name, _, ...)
    if type(chunk) == "function" then
        local parts = {}
        for part in chunk do
            if part == "" then break end
            parts[#parts + 1] = part
        end
        chunk, name = concat(parts), name or "=(load)"
    end
    return compile(chunk, name or chunk, ...)
end

return {
    handler = function(message)
        message = tostring(message)
        if find(message, "\nstack traceback:", 1, true) then return message end     -- already has a traceback from an inner call
        local thrown = getinfo(3, "S")              -- leave `raiser`, which raises C# errors, out of the traceback
        return traceback(message, thrown and thrown.source == "@cage.lua" and 4 or 2)
    end,
    -- The metatable of the to-be-closed value that a failed C# function leaves. It raises the error after C# has returned.
    raiser = { __close = function(e) error(e[1], 0) end },
    get = function(t, k) return t[k] end,
    set = function(t, k, v) t[k] = v end,
    -- A safe length: for a sparse table, Lua may report billions, and C# would allocate a list of that size.
    measure = function(t)
        local length, count = rawlen(t), 0
        if length > 0xffff then
            for _ in next, t do count = count + 1 end
            if count < length / 2 then length = 0 end
            while length < count and rawget(t, length + 1) ~= nil do length = length + 1 end
        end
        return t, length
    end,
    -- Copies all keys and values into one list, because a finaliser could change the table while C# iterates over it.
    flatten = function(t)
        local list, n = {}, 0
        for k, v in next, t do list[n + 1], list[n + 2], n = k, v, n + 2 end
        return list, n
    end,
    describe = function(f)
        local info = getinfo(f, "S")
        return info.short_src .. ":" .. info.linedefined
    end,
    publish = function(path, class)
        local space = globals
        for name in gmatch(path, "([^.]+)%.") do
            local inner = rawget(space, name) or {}
            rawset(space, name, inner)
            space = inner
        end
        rawset(space, match(path, "[^.]+$"), class)
    end,
    collect = collect,
}
