-- The data files of the world map. A file that is missing or broken reads as empty, and the map goes on without it.
local json = require "rapidjson"

local map = { ID = 1, CELL = 0.1, COLUMNS = ZVMapUtil.WorldMapSizeX, ROWS = ZVMapUtil.WorldMapSizeY }

map.WIDTH = map.COLUMNS * map.CELL
map.DEPTH = map.ROWS * map.CELL

local read = {}

-- A list of { id, x, z }.
local function places(reader)
    if read[reader] then return read[reader] end
    local is_read, list = pcall(json.decode, ZVMapUtil[reader](map.ID))
    read[reader] = {}
    for i, place in ipairs(is_read and type(list) == "table" and list or {}) do
        read[reader][i] = { id = place.id, x = place.x * map.CELL, z = place.y * map.CELL }
    end
    return read[reader]
end

function map.towns() return places("GetVillagePosData") end

function map.camps() return places("GetExploreCampPosData") end

function map.provinces() return places("GetProvinceData") end

function map.home() return map.towns()[1] or { x = map.WIDTH / 2, z = map.DEPTH / 2 } end

-- One byte for each cell, row by row: the kind of land.
function map.land()
    read.land = read.land or ZVMapUtil.GetMidLandData(map.ID) or ""
    return read.land
end

return map
