-- The boats that sail up and down the river. The bigger the ferry house, the more there are.
local map = require "city.map"
local tables = require "shared.tables"

local harbour = {}

-- The boats' round in cells: upstream along the near bank, and back along the far one. From each point to the next takes equally long.
-- The boats are a third of the round apart. So two of them meet at the points 6 and 26, and at 11 and 21, where the river is wide enough.
-- Between these places they pass what is moored at the town one at a time.
local ROUND = {
    { -14, 13.3 }, { -11, 14.6 }, { -5, 12.9 }, { 1, 12 }, { 7, 12 }, { 13, 11.5 }, { 21.5, 11.2 }, { 30.5, 11.4 },
    { 39.5, 11.7 }, { 48.5, 11.9 }, { 55, 16.8 }, { 57.5, 22.2 }, { 62, 27 }, { 65.5, 32.2 }, { 69, 38 }, { 73, 42.5 },
    { 76, 42 }, { 74.3, 38.4 }, { 70.7, 32 }, { 66.3, 25 }, { 62, 18 }, { 51.5, 13.2 }, { 42.5, 11.9 }, { 33, 11.5 },
    { 23, 10.8 }, { 13, 8.1 }, { 8, 7 }, { 2, 7 }, { -4, 7.8 }, { -10, 9.8 },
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
        local p, q, r, s = a[axis], b[axis], c[axis], d[axis]
        return q + t * (r - p + t * (2 * p - 5 * q + 4 * r - s + t * (3 * (q - r) + s - p))) / 2
    end
    return blend(1) * map.CELL, blend(2) * map.CELL
end

function harbour.step(seconds)
    time = time + seconds
    for number = 1, count do
        local share = time / SECONDS + number / 3
        local boat = boats:Child(number - 1)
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
