-- The line at the bottom of the town that names the player's next goal.
local fog, tables, texts = require "city.fog", require "shared.tables", require "shared.texts"

local goal = {}

local FIRST_AREA, AREAS = 1, 3

local function has_won(stage)
    for _, won in ipairs(tables.get("battle").won or {}) do
        if won == stage then return true end
    end
    return false
end

local function has_cleared_fog()
    for area = FIRST_AREA, AREAS do
        if not fog.covers(area) then return true end
    end
    return false
end

-- The first that isn't reached is shown.
local GOALS = {
    { text = 20, icon = "menu_story", is_reached = function() return tables.get("story").reached > 1 end },
    { text = 21, icon = "mark_star", is_reached = has_cleared_fog },
    { text = 22, icon = "menu_world", is_reached = function() return has_won(require("cards.field").SCENE) end },
    { text = 23, icon = "menu_world", is_reached = function() return has_won(tables.static("battle").expedition.stage) end },
    { text = 24, icon = "menu_story", is_reached = function() return tables.get("story").has_chest == true end },
    { text = 25, icon = "mark_star", is_reached = function() return false end },
}

local line

local function refresh()
    local guides = tables.get("guide")          -- a new player follows the guide first
    local is_due = guides ~= nil and guides.done[1] ~= nil and tables.get("story") ~= nil and tables.get("battle") ~= nil
    ZVUINew.SetActiveSelf(is_due, line)
    if not line or not is_due then return end
    for _, next_goal in ipairs(GOALS) do
        if not next_goal.is_reached() then
            ZVUINew.SetImg(next_goal.icon, line, "icon")
            return ZVUINew.SetTextOneStr(texts.get(next_goal.text), line, "label")
        end
    end
end

-- Shows the goal in this "skin/hint"; nil when its window closes.
function goal.show_in(hint)
    line = hint
    refresh()
end

-- Call it after the fog's start, so that the fog hears of a cleared area first.
function goal.start()
    for _, name in ipairs({ "guide", "story", "battle", "city_area" }) do tables.watch(name, refresh) end
end

return goal
