-- What lies flat on the map: the ground with its haze, its richness in camps, the alliances' borders, and the fog.
local map = require "world.map"
local tables = require "shared.tables"

local ground = {}

local DETAIL = { near = 0, middle = 1, far = 2 }
local HAZE = { near = 0, middle = 0.12, far = 1 }
local HAZE_COLOR, BLEND_SECONDS = "#cfe6ef", 0.4
local FOG_CELL, SIGHT = 3 * map.CELL, 3.6           -- an army sees this many fog cells far
local GOAL_TWINKLE = 1
local OCCUPIED, CONSTRUCTING = 2, 3

local root, fog, zone, farness, blend
local shows_richness

local function fog_cell(x, z) return math.floor(x / FOG_CELL), math.floor(z / FOG_CELL) end

-- The fog cells around a point, as a list of x and a list of y.
local function disc(x, z, radius)
    local columns, rows = {}, {}
    local reach = math.floor(radius)
    local column, row = fog_cell(x, z)
    for dy = -reach, reach do
        for dx = -reach, reach do
            if dx * dx + dy * dy <= radius * radius then
                table.insert(columns, column + dx)
                table.insert(rows, row + dy)
            end
        end
    end
    return columns, rows
end

function ground.is_clear(x, z) return ZVMapUtil.IsFogClear(fog_cell(x, z)) end

-- Lifts the fog that an army sees on a straight way.
function ground.lift(from_x, from_z, to_x, to_z)
    local steps = math.max(1, math.ceil(math.sqrt((to_x - from_x) ^ 2 + (to_z - from_z) ^ 2) / FOG_CELL))
    for i = 0, steps do
        local columns, rows = disc(from_x + (to_x - from_x) * i / steps, from_z + (to_z - from_z) * i / steps, SIGHT)
        fog:SetGridXYListVisible(columns, rows, true)
    end
end

-- Lets the fog around a place glow, or nowhere for nil.
function ground.highlight(place)
    if not place then return fog:ClearTwink(GOAL_TWINKLE) end
    local columns, rows = disc(place.x, place.z, SIGHT / 2)
    fog:SetGridXYListTwinkle(columns, rows, GOAL_TWINKLE, 0, true)
end

local function show_fog(explored)
    if not root then return end
    fog:SetProvinceVisible(map.ID, explored.provinces, true)
    fog:SetInnerAreaVisible(map.ID, explored.areas, true)
    for _, trail in ipairs(explored.trails) do
        for i = 2, #trail do
            local from, to = trail[i - 1], trail[i]
            ground.lift(from[1] * map.CELL, from[2] * map.CELL, to[1] * map.CELL, to[2] * map.CELL)
        end
    end
end

local function generator(name) return root:Find(name).SceneObject:Get("AllianceTerritoryBorderGenerator") end

-- Changing a generator's presentation rebuilds nothing, so there is one for lines and one for bands.
function ground.show_borders(world_alliance)
    if not root then return end
    local xs, ys, sizes = {}, {}, {}
    local owners, states, zeros = {}, {}, {}
    local function add(alliance, buildings, state)
        for _, building in ipairs(buildings) do
            local i = #xs + 1
            xs[i], ys[i], sizes[i] = table.unpack(building)
            owners[i] = alliance.id
            states[i] = state
            zeros[i] = 0
        end
    end
    local ids, colors = {}, {}
    for i, alliance in ipairs(world_alliance.alliances) do
        ids[i] = alliance.id
        colors[i] = alliance.color
        add(alliance, alliance.buildings, OCCUPIED)
        add(alliance, alliance.constructing, CONSTRUCTING)
    end
    for _, name in ipairs({ "lines", "bands" }) do
        generator(name):SetBuildingData(0, 0, xs, ys, sizes, owners, zeros, zeros, states, ids, colors)
    end
end

-- Returns whether the richness is on now. It shows only in the far zone.
function ground.toggle_richness()
    local richness = root:Find("richness").SceneObject
    shows_richness = not shows_richness
    richness.Active = shows_richness
    if shows_richness then
        richness:Get("ResourceRichnessRenderer"):Init()
        richness:Get("ResourceRichnessRenderer"):Draw(map.ID)
    end
    return shows_richness
end

-- Call it after a battle, too, because that switches all haze off in the end.
function ground.set_haze()
    if zone then ZVUINew.SetWorldMapFog(HAZE_COLOR, HAZE_COLOR, 6, 40, 250, 700, HAZE[zone]) end
end

function ground.set_zone(new_zone)
    local tile = root:Find("ground/body")
    ZVUINew.GlideGroundLodChange({ tile }, DETAIL[zone or new_zone], DETAIL[new_zone], BLEND_SECONDS)
    zone = new_zone
    ground.set_haze()

    local is_far = zone == "far"
    generator("lines"):SetActive(not is_far)
    generator("bands"):SetActive(is_far)
    ZVUINew.SetActiveSelf(is_far and shows_richness, root, "richness")
    if blend then blend:Kill() end
    blend = ZVUINew.TweenTo(farness, is_far and 1 or 0, BLEND_SECONDS / 2, 0, function(share)
        farness = share
        ZVUINew.SetMaterialFloat(tile, "_Farness", share)
    end)
end

function ground.open(scene)
    root = scene
    zone = nil
    farness = 0
    shows_richness = false
    fog = root:Find("fog").SceneObject:Get("WorldMapFog")
    show_fog(tables.get("world_fog"))
    ground.show_borders(tables.get("world_alliance"))
end

function ground.close()
    if blend then blend:Kill() end
    ZVUINew.InitSceneFog(HAZE_COLOR, 0, 0)
    root = nil
    fog = nil
end

function ground.start()
    tables.watch("world_fog", show_fog)
    tables.watch("world_alliance", ground.show_borders)
end

return ground
