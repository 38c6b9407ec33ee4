-- The boats that sail up and down the river. The bigger the ferry house, the more there are.
local map = require "city.map"
local tables = require "shared.tables"

local harbour = {}

-- The boats' round in cells: upstream along the near bank, and back along the far one.
local ROUND = {
    { 0, 9 }, { 12, 11.5 }, { 22, 12.6 }, { 34, 13 }, { 44, 12.8 }, { 52, 14.5 }, { 59, 20 }, { 63, 27 }, { 68, 34 }, { 73, 40.5 }, { 77, 44 },
    { 77.5, 41.5 }, { 74, 37.5 }, { 69.5, 31 }, { 65, 24 }, { 60, 17.5 }, { 53, 13.4 }, { 44, 12 }, { 34, 11.4 }, { 22, 10.4 }, { 10, 7.8 }, { 0, 6.3 },
}
local SECONDS = 150             -- for a whole round
local SWELL, SWELL_RATE = 0.03, 1.7

local boats
local count = 0                 -- those that sail
local time = 0

-- A smooth curve through the points: its place at a share of the round.
local function place_at(share)
    local at = share % 1 * #ROUND
    local i, t = math.floor(at), at % 1
    local function point(offset) return ROUND[(i + offset) % #ROUND + 1] end
    local a = point(-1)
    local b = point(0)
    local c = point(1)
    local d = point(2)
    local function blend(axis)
        return b[axis] + t * (c[axis] - a[axis] + t * (2 * a[axis] - 5 * b[axis] + 4 * c[axis] - d[axis] + t * (3 * (b[axis] - c[axis]) + d[axis] - a[axis]))) / 2
    end
    return blend(1) * map.CELL, blend(2) * map.CELL
end

function harbour.step(seconds)
    time = time + seconds
    for number = 1, count do
        local share, boat = time / SECONDS + number / 3, boats:Child(number - 1)
        local x, z = place_at(share)
        local next_x, next_z = place_at(share + 0.004)
        ZVUINew.SetTransPos(x, SWELL * math.sin(time * SWELL_RATE + number), z, boat)
        boat.LocalEuler = Vector3(0, math.deg(math.atan(next_x - x, next_z - z)), 0)
    end
end

local function show(rows)
    count = math.min(rows.ferry_house.lv, boats.ChildCount)
    for number = 1, boats.ChildCount do boats:Child(number - 1).SceneObject.Active = number <= count end
end

function harbour.start(town)
    boats = town:Find("boats")
    tables.watch("city_building", show)
end

return harbour
