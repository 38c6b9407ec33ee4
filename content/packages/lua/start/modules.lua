-- Lets `require` tell of two mistakes in a module, which would otherwise end in an error at another place or at none.
local ENTRIES = { MockLua = true, Main = true }         -- only the client asks for these, and it needs nothing from them

local running = {}              -- the modules that have begun and not ended
local search = package.searchers[2]

local function file_of(name)
    return name:gsub("%.", "/") .. ".lua"
end

-- Whoever uses the `true` that `require` gives for such a module would fail there.
local function keep(modules, name, module)
    if module == true and not ENTRIES[name] then
        error(("%s returns nothing; its last line must be: return %s"):format(file_of(name), name:match("[^.]*$")), 3)
    end
    rawset(modules, name, module)
end

-- Modules that require one another would run in turn until the stack is full.
local function find(name)
    if running[name] then
        error(("%s is needed by a module that it requires itself; move one `require` into the function that uses it")
            :format(file_of(name)), 3)
    end
    local run, place = search(name)
    if type(run) ~= "function" then return run end
    return function(...)
        running[name] = true
        local _ <close> = setmetatable({}, { __close = function() running[name] = nil end })
        return run(...)
    end, place
end

setmetatable(package.loaded, { __newindex = keep })
package.searchers[2] = find

return {}
