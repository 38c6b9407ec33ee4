-- Towns and camps: models in the near zone, icons in the middle one. A camp under fog shows its pin above the clouds. In place of a beaten
-- camp stands a settlement of the player's, until the raiders return. In the far zone only camps are objects: the ground's picture has the
-- towns, which don't change there.
local camera = require "world.camera"
local ground = require "world.ground"
local map = require "world.map"
local tables = require "shared.tables"

local sites = {}

local MARGIN = 1.2
local PIN_SIZE = 0.042                          -- for each unit of the camera's height, so that a pin is the same on the screen
local LARGEST_PIN = 0.8                         -- in the far zone pins get smaller, as the icons do
local ICON_SIZES = { town = 0.75, camp = 0.6 }
local REACH, REACH_BY_HEIGHT = 0.45, 0.03       -- how far beside a camp a click may be
local FOG_LOOK_FRAMES = 10

local list = {}
local frames_left = 0           -- until the next look at the fog

-- The seconds until the raiders return to a camp; nil if they are there. They come when the server has said so, and with them the border.
function sites.peace(camp)
    local row = tables.get("world_camp").camps[camp.id]
    local returns = row and row.returns
    return returns and math.max(1, (returns - TimerManager.GameTimeMs) / 1000)
end

-- "home", "town" or "camp".
local function face_of(site)
    return site.is_camp and (sites.peace(site) and "town" or "camp") or site.kind
end

-- The looks are "model", "icon", "pin" and nil.
local function look_of(site, face, view)
    if not camera.sees(site.x, site.z, MARGIN) then return nil end
    if view.zone == "far" then return site.is_camp and (ground.is_clear(site.x, site.z) and "icon" or "pin") or nil end
    if view.zone == "near" and (face ~= "camp" or ground.is_clear(site.x, site.z)) then return "model" end
    return face == "town" and "icon" or "pin"
end

-- Lets the player's buildings stand on the map as they stand in the town.
local function build_home(home)
    for id, building in pairs(tables.get("city_building")) do
        local place = home:Find("town/" .. id)         -- not each has one
        if place and place.ChildCount > 0 then ZVUINew.DestroySelf(place:Child(0)) end
        if place then ResMgr.LoadPrefab("ui/model/buildings", nil, nil, place.SceneObject, id .. "_" .. building.lv) end
    end
end

local function show_model(site)
    local name = site.look == "model" and site.face or ""
    ZVMapUtil.SetWildPrefab(site.root, name, name == "home" and build_home or nil, "slot")
end

local function show(site, face, look)
    site.face = face
    site.look = look
    ZVUINew.SetActiveSelf(look ~= nil, site.root)
    ZVUINew.SetActiveSelf(look == "icon", site.root, "icon")
    ZVUINew.SetActiveSelf(look == "pin", site.root, "pin")
    show_model(site)
    if look == "icon" or look == "pin" then ZVMapUtil.SetMapSprite(site.root, face, look .. "/sprite") end
    if look == "icon" then ZVUINew.SetLocalScale(ICON_SIZES[face], ICON_SIZES[face], ICON_SIZES[face], site.root, "icon") end
end

local function pin_size()
    return math.min(PIN_SIZE * camera.view.height, LARGEST_PIN)
end

function sites.look(view)
    local size = pin_size()
    for _, site in ipairs(list) do
        local face = face_of(site)
        local look = look_of(site, face, view)
        if look ~= site.look or face ~= site.face then show(site, face, look) end
        if look == "pin" then ZVUINew.SetLocalScale(size, size, size, site.root, "pin") end
    end
    frames_left = FOG_LOOK_FRAMES
end

-- The fog may lift while the camera rests.
function sites.step()
    frames_left = frames_left - 1
    if frames_left <= 0 then sites.look(camera.view) end
end

-- The town or camp that a click on this point of the ground means, or nil. What lies under fog can't be meant, unless it has a pin. A pin's
-- head covers the ground behind its place.
function sites.at(point)
    local height = camera.view.height
    for _, site in ipairs(list) do
        local behind = site.look == "pin" and pin_size() * 0.7 or 0
        local distance = math.sqrt((site.x - point.X) ^ 2 + (site.z + behind - point.Z) ^ 2)
        local is_seen = site.look == "pin" or site.look and ground.is_clear(site.x, site.z)
        if is_seen and distance < REACH + REACH_BY_HEIGHT * height then return site end
    end
end

function sites.open(root)
    local parent = root:Find("sites")
    local function add(place, kind)
        local sign = parent:Child(0).SceneObject:Copy(parent).Transform
        local site = { id = place.id, x = place.x, z = place.z, kind = kind, is_camp = kind == "camp", root = sign }
        ZVUINew.SetTransPos(site.x, 0, site.z, site.root)
        table.insert(list, site)
    end
    for i, town in ipairs(map.towns()) do add(town, i == 1 and "home" or "town") end
    -- While the map is being edited, it may have more camps than the server's table.
    for _, camp in ipairs(map.camps()) do
        if tables.get("world_camp").camps[camp.id] then add(camp, "camp") end
    end
end

function sites.close() list = {} end

function sites.start()
    tables.watch("city_building", function()
        for _, site in ipairs(list) do
            if site.kind == "home" then show_model(site) end
        end
    end)
end

return sites
