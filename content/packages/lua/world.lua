-- The world map: opens and closes its scene, and tells its parts when the view has changed.
--
-- A part is a module with any of the functions open(root), close(), set_zone(zone), look(view) and step(). Zones are "near", "middle"
-- and "far". Positions are in world units unless they are called cells; a cell is a tenth of a unit.
local camera, city, marches = require "world.camera", require "city", require "world.marches"
local top_bar, window = require "top_bar", require "world.window"
local frames, messages, requests = require "shared.frames", require "shared.messages", require "shared.requests"

local world = { name = "World", caption = 12, icon = "menu_world" }

local PARTS = { camera, require "world.ground", require "world.cells", require "world.sites", marches, window }

local root
local entering              -- the object below which the scene is loading
local is_away = false       -- true while a battle has the screen
local zone

local function tell(event, argument)
    for _, part in ipairs(PARTS) do
        if part[event] then part[event](argument) end
    end
end

local function step(seconds)
    if is_away then return end
    if camera.move(seconds) then
        if camera.view.zone ~= zone then
            zone = camera.view.zone
            tell("set_zone", zone)
        end
        tell("look", camera.view)
    end
    tell("step")
end

local function open(_, scene)
    root, entering, zone = scene, nil, nil
    city.hide()
    ZVMapUtil.InitMapUnder(root:Find("sprites"))
    ZVMapUtil.InitPrefabRoot(root:Find("displaced"))
    tell("open", root)
    frames.add(step)
end

local function set_away(away)
    if not root or away == is_away then return end
    is_away, zone = away, nil
    root.SceneObject.Active = not away
    camera.set_shown(not away)
end

function world.enter()
    if root or entering then return end
    local holder = SceneObject("world_scene")
    local function if_wanted(action)
        return function(...)
            if entering == holder then action(...) end
        end
    end
    entering = holder
    requests.send("world_enter", {}, {
        done = if_wanted(function() ResMgr.LoadPrefabAsyn("ui/scene/worldmap/world", if_wanted(open), nil, holder) end),
        failed = if_wanted(world.close),
    })
end

function world.close()
    if entering then entering:Destroy() end
    entering = nil
    if not root then return end
    frames.remove(step)
    tell("close")
    root.Parent.SceneObject:Destroy()
    root, is_away = nil, false
end

function world.give_way()
    local was_open = root ~= nil
    world.close()
    if was_open then city.show() end
end

function world.start()
    top_bar.register(world)
    window.on_leave = world.give_way
    messages.listen("user:action_close_maincity", function() set_away(true) end)
    messages.listen("user:action_open_maincity", function()
        frames.next(function() set_away(false) end)             -- the client tears the battle down after this message
    end)
    tell("start")
end

world.stop = world.close

return world
