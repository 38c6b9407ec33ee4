-- The fog over the town's closed areas. It follows the server's table city_area.
local people = require "city.people"
local frames = require "shared.frames"
local requests = require "shared.requests"
local sounds = require "shared.sounds"
local tables = require "shared.tables"

local fog = {}

local LIFT_SECONDS = 2.5

local clouds
local is_open = { [0] = true }          -- by area id; area 0 is the land that never had fog
local has_table = false

-- Without fog over any area, its model would only cost time.
local function hide_clouds()
    ZVUINew.SetActiveSelf(false, clouds)
end

local function show_areas(areas)
    local is_clear = true
    for id, area in pairs(areas) do
        local number = tonumber(id)
        is_clear = is_clear and area.cleared
        if area.cleared and not is_open[number] then
            is_open[number] = true
            people.open_area(number)
            if has_table then
                ZVUINew.TweenCitySandUnlock({ number }, { false }, clouds, "", LIFT_SECONDS, 0)
                sounds.play("reward")
                MsgManager.Broadcast("City:action_area_cleared", { id = number })
            else
                ZVUINew.SetCitySandUnlock({ number }, { false }, clouds)
            end
        end
    end
    if is_clear then frames.after(has_table and LIFT_SECONDS or 0, hide_clouds) end
    has_table = true
end

function fog.covers(area)
    return not is_open[area]
end

function fog.cost(area)
    return tables.get("city_rules").areas[tostring(area)].cost
end

function fog.clear(area, options)
    requests.send("area_clear", { id = tostring(area) }, options)
end

function fog.start(town)
    clouds = town:Find("clouds/body")
    ZVUINew.SetCitySandUnlock({ 0 }, { false }, clouds)
    tables.watch("city_area", show_areas)
end

return fog
