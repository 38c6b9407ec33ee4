-- What the town gains with its buildings' levels, such as houses and the wall. The scenery has a model "hall_2" for what comes with the
-- hall's second level, and so on.
local map = require "city.map"
local people = require "city.people"
local view = require "city.view"
local frames = require "shared.frames"

local growth = {}

local GROW_SECONDS, OUT_BACK = 0.9, 27

local scenery
local shown                     -- by the model's name; nil until the table has come

local function show(rows)
    local were_shown = shown
    shown = {}
    for _, part in ipairs(map.lists().growth) do
        local name = part.building .. "_" .. part.level
        local model = scenery:Find(name)
        shown[name] = rows[part.building].lv >= part.level
        model.SceneObject.Active = shown[name]
        people.set_carried(part.carries, shown[name])
        if shown[name] and were_shown and not were_shown[name] then
            frames.glide(0, 1, GROW_SECONDS, OUT_BACK, function(height) ZVUINew.SetLocalScale(1, height, 1, model) end)
        end
    end
end

function growth.start(town)
    scenery = town:Find("scenery")
    shown = nil
    view.follow("city_building", show)
end

return growth
