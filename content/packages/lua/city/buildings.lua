-- The town's buildings. They follow the server's table city_building: a level shows as a model, an upgrade as a scaffold and the worker.
local map = require "city.map"
local people = require "city.people"
local view = require "city.view"
local due = require "shared.due"
local frames = require "shared.frames"
local requests = require "shared.requests"
local sounds = require "shared.sounds"
local tables = require "shared.tables"

local buildings = {}

local PATTERN_WIDTH, PATTERN_DEPTH = 10, 8          -- the cells that the site's pattern is made for
local SIGN_HEIGHT = 3.8
local GROW_SECONDS, GROW_FROM, OUT_BACK = 0.6, 0.55, 27
local DUST_SECONDS = 1.5

local town
local sites = {}                -- by id: plot, root, and the level of the model that stands there
local rising                    -- the id of the building that is being upgraded
local worked_at                 -- the id of the one that the worker builds at; he finishes when the player sees it

local function grow(site)
    local house = site.root:Find("house")
    frames.glide(GROW_FROM, 1, GROW_SECONDS, OUT_BACK, function(height) ZVUINew.SetLocalScale(1, height, 1, house) end)
    local dust = ZVUINew.AddChild(site.root.SceneObject, town:Find("patterns/dust").SceneObject).Transform
    dust.LocalPosition = Vector3(0, 1, 0)
    frames.after(DUST_SECONDS, function() ZVUINew.DestroySelf(dust) end)
    sounds.play("upgrade")
    MsgManager.Broadcast("City:action_upgrade_finished", { id = site.plot.id })
end

local function show_level(site, level)
    local house = site.root:Find("house")
    local has_grown = site.level ~= nil
    site.level = level
    if house.ChildCount > 0 then ZVUINew.DestroySelf(house:Child(0)) end
    ResMgr.LoadPrefab("ui/model/buildings", nil, nil, house.SceneObject, site.plot.id .. "_" .. level)
    if has_grown then grow(site) end
end

local function follow_work(rows)
    rising = nil
    for id in pairs(sites) do
        assert(rows[id], "server/tables/city_building.json has no building " .. id)
        if rows[id].finish then rising = id end
    end
end

local function show_buildings(rows)
    for id, site in pairs(sites) do
        if site.level ~= rows[id].lv then show_level(site, rows[id].lv) end
        ZVUINew.SetActiveSelf(rows[id].finish ~= nil, site.root, "scaffold")
    end
    if rising == worked_at then return end
    worked_at = rising
    if not rising then return people.finish_work() end
    people.work_at(sites[rising].plot)
    sounds.play("build")
    MsgManager.Broadcast("City:action_upgrade_started", { id = rising })
end

-- Nil while the worker is free.
local function finish_time()
    return rising and tables.get("city_building")[rising].finish
end

local function add_site(plot)
    local root = ZVUINew.AddChild(town:Find("buildings").SceneObject, town:Find("patterns/site").SceneObject).Transform
    root.Name = plot.id
    root.LocalPosition = Vector3(plot.x + plot.width / 2, 0, plot.z + plot.depth / 2) * map.CELL
    root:Find("scaffold").LocalScale = Vector3(plot.width / PATTERN_WIDTH, 1, plot.depth / PATTERN_DEPTH)
    root:Find("top").LocalPosition = Vector3(0, SIGN_HEIGHT, 0)
    root:Find("foot").Position = Vector3(plot.name_x, 0, plot.name_z) * map.CELL
    sites[plot.id] = { plot = plot, root = root }
end

function buildings.site(id)
    return sites[id].root
end

function buildings.plot(id)
    return sites[id].plot
end

-- Nil until the server's table has come.
function buildings.level(id)
    local rows = tables.get("city_building")
    return rows and rows[id].lv
end

-- The id of the building whose site this object is, if any.
function buildings.id_of(object)
    return object and sites[object.Name] and object.Name
end

-- The cost and the seconds of a building's next upgrade; nil at the highest level.
function buildings.next_upgrade(id)
    local upgrades = tables.get("city_rules").buildings[id]
    return assert(upgrades, "server/tables/city_rules.json has no building " .. id)[buildings.level(id)]
end

-- The building that is being upgraded, the share of the work that is done, and the seconds that are left; nothing while the worker is free.
function buildings.progress()
    if not rising then return end
    local row = tables.get("city_building")[rising]
    local whole = row.finish - row.start
    local left = math.max(0, math.min(whole, row.finish - TimerManager.GameTimeMs))
    return rising, 1 - left / whole, math.ceil(left / 1000)
end

function buildings.upgrade(id, options)
    requests.send("building_upgrade", { id = id }, options)
end

function buildings.start(new_town)
    town = new_town
    for _, plot in ipairs(map.lists().buildings) do add_site(plot) end
    tables.watch("city_building", follow_work)
    view.follow("city_building", show_buildings)
    due.add("building_finish", finish_time, function() return { id = rising } end)
end

return buildings
