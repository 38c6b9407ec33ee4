-- What scripts can do with the client, and what they can't. `show` is the scene's component LuaShow.
local pictures = show.transform:Find("pictures")

local function tell(...) show:Tell(table.concat({ ... }, " ")) end

-- Calls from C# resume the coroutine.
local function wait(seconds)
    local routine = coroutine.running()
    show:After(seconds, function() assert(coroutine.resume(routine)) end)
    coroutine.yield()
end

local function first_line(text) return (text:match("[^\n]*")) end

local function move_pictures()
    for step = 1, 60 do
        for i = 0, pictures.childCount - 1 do
            local picture = pictures:Child(i)
            local height = 50 * math.sin(step / 5 + i)
            picture.anchoredPosition = Vector2(picture.anchoredPosition.x, height)
            local image = picture.sceneObject:Get(Image)
            image.color = Color.Lerp(image.color, Color(1, 1, 1), 0.01)
        end
        wait(1 / 30)
    end
    tell("moved and coloured", pictures.childCount, "pictures in 60 steps")
end

local function sort()
    show.numbers:Sort(function(a, b) return b - a end)
    local sorted = {}
    for _, number in pairs(show.numbers) do sorted[#sorted + 1] = number end
    tell("a C# list, sorted by a script:", table.concat(sorted, " "))
end

local function fail_in_each_direction()
    local _, error_of_csharp = pcall(show.Call, show, function() show:Fail("C# gave up") end)
    tell("Lua caught:", first_line(error_of_csharp))
    local error_of_lua = show:Catch(function() show:Call(function() error("the script gave up") end) end)
    tell("C# caught:", first_line(error_of_lua))
end

local function touch_a_destroyed_object()
    local object = show:MakeDestroyed()
    local _, problem = pcall(function() object.active = true end)
    tell("destroyed object: IsNull is", tostring(IsNull(object)) .. ";", first_line(problem))
end

local function try_to_get_out()
    local attempts = {
        { "files", function() return io.open("/etc/passwd") end },
        { "a program", function() return os.execute("ls") end },
        { "native code", function() return package.loadlib("libc.so.6", "system") end },
        { "a module from disk", function() package.path = "/etc/?"; return require "passwd" end },
        { "bytecode", function() return assert(load(string.dump(function() end))) end },
        { "reflection", function() return show:GetType() end },
        { "another type", function() return System.Diagnostics.Process.Start("ls") end },
        { "a metatable", function() return getmetatable(show).__gc(show) end },
    }
    for _, attempt in ipairs(attempts) do
        local escaped, answer = pcall(attempt[2])
        tell("reach for", attempt[1] .. ":", escaped and "ESCAPED" or first_line(answer))
    end
end

-- Called in each later environment: passes many objects between C# and Lua.
function Work()
    local kept = {}
    for i = 1, 20000 do kept[i] = { place = Vector3(i, 0, 0), name = "thing " .. i } end
    for i = 0, pictures.childCount - 1 do kept[pictures:Child(i)] = pictures:Child(i).sceneObject end
    for i = 1, 100 do show:After(1000, function() return kept[i] end) end
    Kept = kept
end

function Play()
    coroutine.wrap(function()
        move_pictures()
        sort()
        fail_in_each_direction()
        touch_a_destroyed_object()
        try_to_get_out()
        wait(2)
        show:RenewEnvironments()
    end)()
end
