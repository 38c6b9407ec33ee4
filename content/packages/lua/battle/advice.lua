-- What a defeat tells the player: what to do otherwise, or how to make the team stronger.
local controls = require "battle.controls"
local tables = require "shared.tables"
local team = require "shared.team"
local texts = require "shared.texts"

local advice = {}

local LESSONS = { circles = 162, skills = 163, reach = 164 }         -- text ids, by the names that the client gives
local DRILL, OTHER_TEAM = 165, 166
local ONE_AT_HOME, MANY_AT_HOME = 167, 168
local FIGHT_BY_HAND = 169

local defeats = {}          -- how often each stage was lost since the last victory or start, by its number

-- Whether the building in which the heroes drill has another level that isn't being built yet.
local function can_drill()
    local rules = tables.get("city_rules")
    local buildings = tables.get("city_building")
    local row = rules and buildings and buildings[rules.drill]
    return row ~= nil and not row.finish and rules.buildings[rules.drill][row.lv] ~= nil
end

-- Whoever keeps losing hears in turn all that would help him, beginning with the heroes who could have come along.
function advice.after_defeat()
    local stage = tables.get("battle").stage or 0
    defeats[stage] = (defeats[stage] or 0) + 1
    local lesson = controls.is_auto() and FIGHT_BY_HAND or LESSONS[ZorvGame.BattleReview.Lesson]
    local at_home = team.at_home()
    local helpful = {}
    if at_home > 0 then table.insert(helpful, at_home == 1 and ONE_AT_HOME or MANY_AT_HOME) end
    if lesson then table.insert(helpful, lesson) end
    if can_drill() then table.insert(helpful, DRILL) end
    if #helpful == 0 then return texts.get(OTHER_TEAM) end
    return texts.get(helpful[(defeats[stage] - 1) % #helpful + 1], at_home)
end

return advice
