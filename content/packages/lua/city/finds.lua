-- What lies in the areas to be found once their fog is gone. Each find is a model of the town's scenery, until it is taken.
local map = require "city.map"
local requests = require "shared.requests"
local tables = require "shared.tables"

local finds = {}

local REACH = 1.6               -- how far beside a find a press may be, in units

local scenery

-- Whether the player can take an area's find now.
function finds.is_open(area)
    local areas = tables.get("city_area")
    local row = areas and areas[tostring(area)]
    return row ~= nil and row.cleared and not row.found
end

-- The first find that the player can take now, if any: its `area`, and its cell.
function finds.first_open()
    for _, find in ipairs(map.lists().finds) do
        if finds.is_open(find.area) then return find end
    end
end

-- The area whose find a press on this point of the ground means, if any.
function finds.at(point)
    for _, find in ipairs(map.lists().finds) do
        local distance = Vector2.Distance(Vector2(point.X, point.Z), Vector2(find.x, find.z) * map.CELL)
        if distance < REACH and finds.is_open(find.area) then return find.area end
    end
end

-- The options are those of requests.send; `done` gets what was found.
function finds.take(area, options)
    local done = options.done
    options.done = function() done(tables.get("city_rules").areas[tostring(area)].find) end
    requests.send("area_find", { id = tostring(area) }, options)
end

local function show_models(areas)
    for _, find in ipairs(map.lists().finds) do
        local row = assert(areas[tostring(find.area)], "server/tables/city_area.json has no area " .. find.area)
        ZVUINew.SetActiveSelf(not row.found, scenery, "find_" .. find.area)
    end
end

function finds.start(town)
    scenery = town:Find("scenery")
    tables.watch("city_area", show_models)
end

return finds
