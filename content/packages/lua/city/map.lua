-- The town's map, as the packer has made it from content/tools/town.map.json. Cells are half a unit wide.
local tables = require "shared.tables"

local map = { CELL = 0.5 }

local ID_FACTOR = 10000

-- The lists for the walk grid (ids, x, y, pos_x, pos_z, can_walk), each cell's `area`, the `buildings`, the `growth` that their levels
-- bring, and the areas' `signs` and `finds`.
function map.lists()
    return tables.static("town")
end

function map.id(x, z)
    return x * ID_FACTOR + z
end

-- The area under a point of the world. Beyond the map it is that of the nearest cell.
function map.area_at(point)
    local lists = map.lists()
    local function cell(units) return math.max(0, math.min(lists.size - 1, math.floor(units / map.CELL))) end
    return lists.area[cell(point.X) * lists.size + cell(point.Z) + 1]
end

-- The ids of an area's cells.
function map.cells_of(area)
    local lists = map.lists()
    local ids = {}
    for i, id in ipairs(lists.ids) do
        if lists.area[i] == area then table.insert(ids, id) end
    end
    return ids
end

return map
