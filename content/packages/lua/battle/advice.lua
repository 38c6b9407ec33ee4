-- What a defeat tells the player: what to do otherwise, or how to make the team stronger.
local tables = require "shared.tables"
local texts = require "shared.texts"

local advice = {}

local LESSONS = { circles = 162, skills = 163, reach = 164 }         -- text ids, by the names that the client gives
local DRILL, OTHER_TEAM = 165, 166

local defeats = {}          -- how often each stage was lost since the last victory or start, by its number

-- Whether the building in which the heroes drill has another level.
local function can_drill()
    local rules, buildings = tables.get("city_rules"), tables.get("city_building")
    local row = rules and buildings and buildings[rules.drill]
    return row ~= nil and rules.buildings[rules.drill][row.lv] ~= nil
end

-- Whoever keeps losing hears of the drill every other time.
function advice.after_defeat()
    local stage = tables.get("battle").stage or 0
    defeats[stage] = (defeats[stage] or 0) + 1
    local lesson = LESSONS[ZorvGame.BattleReview.Lesson]
    if lesson and (defeats[stage] % 2 == 1 or not can_drill()) then return texts.get(lesson) end
    return texts.get(can_drill() and DRILL or OTHER_TEAM)
end

return advice
