-- The line at the bottom of the town and of the world map that names the player's next goal. There is one in every state of the game.
local buildings, finds, fog, map = require "city.buildings", require "city.finds", require "city.fog", require "city.map"
local stores, tables, texts = require "city.stores", require "shared.tables", require "shared.texts"

local goal = {}

local FIRST_BUILDING = "sawmill"        -- the guide's

local function has_won(stage)
    for _, won in ipairs(tables.get("battle").won or {}) do
        if won == stage then return true end
    end
    return false
end

local function count_areas_under_fog()
    local count = 0
    for _, sign in ipairs(map.lists().signs) do
        if fog.covers(sign.area) then count = count + 1 end
    end
    return count
end

-- The name of a building that can still grow.
local function next_building()
    for _, plot in ipairs(map.lists().buildings) do
        if buildings.next_upgrade(plot.id) then return texts.field("doc_town", plot.id, "name") end
    end
end

-- The first that isn't reached is shown. Its `name` fills the text's slot. One that leads to the world map has another text there.
local GOALS = {
    { text = 15, icon = "res_wood", is_reached = function() return tables.get("city_building")[FIRST_BUILDING].since ~= nil end },
    { text = 16, icon = "mark_star", is_reached = function() return buildings.level(FIRST_BUILDING) > 1 or buildings.progress() ~= nil end },
    { text = 20, icon = "menu_story", is_reached = function() return tables.get("story").reached > 1 end },
    { text = 21, icon = "mark_star", is_reached = function() return count_areas_under_fog() < #map.lists().signs end },
    { text = 17, icon = "mark_gift", is_reached = function() return not finds.any_open() end },
    { text = 22, world_text = 30, icon = "menu_world", is_reached = function() return has_won(require("cards.field").SCENE) end },
    { text = 23, world_text = 26, icon = "menu_world", is_reached = function() return has_won(tables.static("battle").expedition.stage) end },
    { text = 24, icon = "menu_story", is_reached = function() return tables.get("story").has_chest == true end },
    { text = 18, icon = "mark_star", is_reached = function() return count_areas_under_fog() == 0 end },
    { text = 19, icon = "mark_star", name = next_building, is_reached = function() return not next_building() end },
    { text = 25, icon = "mark_star", is_reached = function() return false end },
}

local line, is_on_world

local function refresh()
    local is_known = tables.get("story") ~= nil and tables.get("battle") ~= nil and buildings.level(FIRST_BUILDING) ~= nil
    ZVUINew.SetActiveSelf(is_known, line)
    if not line or not is_known then return end
    for _, next_goal in ipairs(GOALS) do
        if not next_goal.is_reached() then
            ZVUINew.SetImg(next_goal.icon, line, "icon")
            local text = is_on_world and next_goal.world_text or next_goal.text
            return ZVUINew.SetTextOneStr(texts.get(text, next_goal.name and next_goal.name()), line, "label")
        end
    end
end

-- Shows the goal in this "skin/hint" of the town's or the world map's window; nil when that closes.
function goal.show_in(hint, on_world)
    line, is_on_world = hint, on_world
    refresh()
end

-- Call it after the start of the fog and the buildings, so that they hear of a change first.
function goal.start()
    for _, name in ipairs({ "story", "battle", "city_area", "city_building" }) do tables.watch(name, refresh) end
end

return goal
