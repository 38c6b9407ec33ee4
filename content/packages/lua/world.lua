-- The world map: opens and closes its scene, and tells its parts when the view has changed.
--
-- A part is a module with any of the functions start(), open(root), close(), set_zone(zone), look(view) and step(). Zones are "near",
-- "middle" and "far". Positions are in world units unless they are called cells; a cell is a tenth of a unit.
local camera = require "world.camera"
local city = require "city"
local ground = require "world.ground"
local map = require "world.map"
local marches = require "world.marches"
local raiders = require "world.raiders"
local top_bar = require "top_bar"
local window = require "world.window"
local frames = require "shared.frames"
local messages = require "shared.messages"
local requests = require "shared.requests"
local waiting = require "shared.waiting"

local world = { name = "World", caption = 12, icon = "menu_world" }

-- The cells come last, because they fill whole frames with their trees.
local PARTS = { camera, ground, require "world.sites", marches, window, require "world.cells" }

-- The models and sprites that the first look needs. They load while the server answers, as the fog does.
local MODEL_FOLDER = "UI/Scene/WorldMap/PrefabWild/"
local MODELS = { "home", "town", "camp" }
local SPRITES = "spriteatlas/high_quality/worldmap"

local root
local entering              -- the object below which the scene is loading
local opened = 0            -- how many of the parts are open
local is_away = false       -- true while a battle has the screen
local zone

local function call(part, event, argument)
    if part[event] then part[event](argument) end
end

local function tell(event, argument)
    for i = 1, opened do call(PARTS[i], event, argument) end
end

local function open_next()
    opened = opened + 1
    local part = PARTS[opened]
    call(part, "open", root)
    if not zone then return end
    call(part, "set_zone", zone)
    call(part, "look", camera.view)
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
    if root and opened < #PARTS then open_next() end            -- a part's step may have closed the map
end

-- The camera and the ground open at once, and each other part in a frame of its own, so that no frame is long.
local function open(_, scene)
    root = scene
    entering = nil
    waiting.finish()
    zone = nil
    city.hide()
    ZVMapUtil.InitMapUnder(root:Find("sprites"))
    ZVMapUtil.InitPrefabRoot(root:Find("displaced"))
    open_next()
    open_next()
    frames.add_late(step)
    waiting.prepare_curtain()
end

local function set_away(away)
    if not root or away == is_away then return end
    is_away = away
    root.SceneObject.Active = not away
    camera.set_shown(not away)
    if not away then ground.set_haze() end
end

function world.enter()
    if root or entering then return end
    local holder = SceneObject("world_scene")
    local function if_wanted(action)
        return requests.if_still(function() return entering end, action)
    end
    entering = holder
    waiting.begin()
    for _, model in ipairs(MODELS) do ResMgr.PreLoadAsset("Prefab", MODEL_FOLDER .. model, nil) end
    ResMgr.PreLoadAsset("SpriteAtlas", SPRITES, nil)
    ZVMapUtil.PreLoadFogData(map.ID)
    requests.send("world_enter", {}, {
        done = if_wanted(function() ResMgr.LoadPrefabAsyn("ui/scene/worldmap/world", if_wanted(open), nil, holder) end),
        failed = if_wanted(world.close),
    })
end

function world.close()
    if entering then
        entering:Destroy()
        waiting.finish()
    end
    entering = nil
    if not root then return end
    frames.remove(step)
    tell("close")
    root.Parent.SceneObject.Active = false          -- this frame's picture is drawn before the end of the scene
    root.Parent.SceneObject:Destroy()
    root = nil
    is_away = false
    opened = 0
end

-- The player wants another place. An open map stays until that place shows, and closes it; one that is still loading no longer opens.
function world.give_way()
    if entering then world.close() end
end

local function leave()
    world.close()
    city.show()
end

function world.start()
    top_bar.register(world)
    window.on_leave = leave
    messages.listen("user:action_close_maincity", function() set_away(true) end)
    messages.listen("user:action_open_maincity", function()
        frames.next(function() set_away(false) end)             -- the client tears the battle down after this message
    end)
    for _, part in ipairs(PARTS) do call(part, "start") end
    raiders.start()
end

world.stop = world.close

return world
