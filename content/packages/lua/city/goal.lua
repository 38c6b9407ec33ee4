-- The line at the bottom of the town and of the world map that names the player's next goal, and goes there when it is pressed. There is
-- one in every state of the game.
local buildings = require "city.buildings"
local camera = require "city.camera"
local card = require "city.card"
local card_field = require "cards.field"
local finds = require "city.finds"
local fog = require "city.fog"
local map = require "city.map"
local missing_stages = require "chapter.missing_stages"
local tables = require "shared.tables"
local texts = require "shared.texts"
local top_bar = require "top_bar"
local windows = require "shared.windows"

local goal = {}

local FIRST_BUILDING = "sawmill"        -- the guide's

local function has_won(stage)
    for _, won in ipairs(tables.get("battle").won or {}) do
        if won == stage then return true end
    end
    return false
end

local function has_won_all_stages()
    return tables.get("story").reached >= #tables.get("story_nodes").nodes
end

local function areas_under_fog()
    local signs = {}
    for _, sign in ipairs(map.lists().signs) do
        if fog.covers(sign.area) then table.insert(signs, sign) end
    end
    return signs
end

-- The id of the building that is being built, or else of one that can still grow.
local function next_building()
    local rising = buildings.progress()
    if rising then return rising end
    for _, plot in ipairs(map.lists().buildings) do
        if buildings.next_upgrade(plot.id) then return plot.id end
    end
end

local function next_name()
    return texts.field("doc_town", next_building(), "name")
end

-- ---- the ways to the goals

local function look_at(cell)
    camera.glide_to(Vector3(cell.x, 0, cell.z) * map.CELL)
end

local function to_store()
    camera.glide_to(buildings.site(FIRST_BUILDING).Position)
end

local function to_building()
    local id = next_building()
    camera.glide_to(buildings.site(id).Position)
    card.show_building(id)
end

local function to_first_building()
    to_store()
    card.show_building(FIRST_BUILDING)
end

local function to_lock()
    local sign = areas_under_fog()[1]
    look_at(sign)
    card.show_area(sign.area)
end

local function to_find() look_at(finds.first_open()) end

local function to_story() top_bar.visit("Story") end

local function to_world() top_bar.visit("World") end

-- The first that isn't reached is shown. Its `name` fills the text's slot, and a press calls `go`. One that lies on the world map has
-- another text there, and leads nowhere.
local GOALS = {
    {
        text = 15, icon = "res_wood", go = to_store,
        is_reached = function() return tables.get("city_building")[FIRST_BUILDING].since ~= nil end,
    },
    {
        text = 16, icon = "mark_star", go = to_first_building,
        is_reached = function() return buildings.level(FIRST_BUILDING) > 1 or buildings.progress() ~= nil end,
    },
    { text = 20, icon = "menu_story", go = to_story, is_reached = function() return tables.get("story").reached > 1 end },
    { text = 21, icon = "mark_star", go = to_lock, is_reached = function() return #areas_under_fog() < #map.lists().signs end },
    { text = 17, icon = "mark_gift", go = to_find, is_reached = function() return not finds.first_open() end },
    {
        text = 22, world_text = 30, icon = "menu_world", go = to_world,
        is_reached = function() return has_won(card_field.SCENE) end,
    },
    {
        text = 23, world_text = 26, icon = "menu_world", go = to_world,
        is_reached = function() return has_won(tables.static("battle").expedition.stage) end,
    },
    { text = 24, icon = "menu_story", go = to_story, is_reached = has_won_all_stages },
    {
        text = 28, icon = "mark_gift", go = to_story,
        is_reached = function() return tables.get("story").has_chest == true or missing_stages.come_next() end,
    },
    { text = 18, icon = "mark_star", go = to_lock, is_reached = function() return #areas_under_fog() == 0 end },
    { text = 570, icon = "menu_story", go = to_story, is_reached = function() return not missing_stages.come_next() end },
    { text = 27, icon = "mark_star", name = next_name, go = to_building, is_reached = function() return not buildings.progress() end },
    { text = 19, icon = "mark_star", name = next_name, go = to_building, is_reached = function() return not next_building() end },
    { text = 25, icon = "mark_star", go = to_story, is_reached = function() return false end },
}

local line, shown, is_on_world

local function refresh()
    local has_story = tables.get("story") ~= nil and tables.get("story_nodes") ~= nil
    local is_known = has_story and tables.get("battle") ~= nil and buildings.level(FIRST_BUILDING) ~= nil
    ZVUINew.SetActiveSelf(is_known, line)
    if not line or not is_known then return end
    for _, next_goal in ipairs(GOALS) do
        if not next_goal.is_reached() then
            shown = next_goal
            ZVUINew.SetImg(next_goal.icon, line, "icon")
            local world_text = is_on_world and next_goal.world_text
            ZVUINew.SetActiveSelf(not world_text, line, "arrow")
            return ZVUINew.SetTextOneStr(texts.get(world_text or next_goal.text, next_goal.name and next_goal.name()), line, "label")
        end
    end
end

-- On the world map, `leave` takes the player back to the town first.
function goal.go(leave)
    local next_goal = shown
    windows.close_dialog()
    if leave and next_goal.world_text then return end
    if leave and next_goal.go ~= to_story then leave() end          -- the story replaces the world map by itself
    next_goal.go()
end

-- Shows the goal in this "skin/btn_goal" of the town's or the world map's window; nil when that closes.
function goal.show_in(button, on_world)
    line = button
    is_on_world = on_world
    refresh()
end

-- Call it after the start of the fog and the buildings, so that they hear of a change first.
function goal.start()
    for _, name in ipairs({ "story", "battle", "city_area", "city_building" }) do tables.watch(name, refresh) end
end

return goal
