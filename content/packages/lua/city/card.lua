-- The card of the chosen building or area: what it is, what the next step costs, and the button for that step.
local buildings = require "city.buildings"
local fog = require "city.fog"
local map = require "city.map"
local stores = require "city.stores"
local top_bar = require "top_bar"
local notice = require "shared.notice"
local requests = require "shared.requests"
local sounds = require "shared.sounds"
local tables = require "shared.tables"
local texts = require "shared.texts"
local windows = require "shared.windows"

local card = { name = "CityCard", layer = "Main", depth = 2 }

-- Text ids.
local LEVEL = 300
local HIGHEST = 303
local SECONDS = 304
local RISING = 305
local BUSY = 306
local NOT_ENOUGH, NOT_ENOUGH_GOLD = 307, 309

local COST_SLOTS = 4
local TITLE = "%s  <size=20><color=#f5b942>%s</color></size>"
local LACKING = "<color=#f0806f>%s</color>"
local GROWTH = "%s  <color=#7fdba8>+%s</color>"
local SELECTION_SIZE, SELECTION_MARGIN = 3, 0.7         -- the marker's own width, and by how much it is wider than a plot

local selection
local building, area            -- one of the two is chosen
local refusal                   -- why the cost can't be paid, as a text id; nil if it can

-- Fills the slots. Returns nothing if the stocks cover the cost, and else the id of a text that tells where the rest comes from.
local function show_cost(cost, seconds)
    local slot = 0
    local lacking
    local function add(icon, text)
        slot = slot + 1
        ZVUINew.SetImg("res_" .. icon, card.root, ("frame/[%d]cost/icon"):format(slot))
        ZVUINew.SetTextOneStr(text, card.root, ("frame/[%d]cost/label"):format(slot))
    end
    for _, resource in ipairs(top_bar.RESOURCES) do
        if cost[resource] then
            local has_enough = tables.get("player_info")[resource] >= cost[resource]
            local price = texts.number(cost[resource])
            add(resource, has_enough and price or LACKING:format(price))
            if not has_enough then lacking = lacking or resource == "gold" and NOT_ENOUGH_GOLD or NOT_ENOUGH end
        end
    end
    if seconds then add("time", texts.get(SECONDS, seconds)) end
    for number = 1, COST_SLOTS do ZVUINew.SetActiveSelf(number <= slot, card.root, ("frame/[%d]cost"):format(number)) end
    return lacking
end

-- Shows one of the two buttons, or else a line that says why there is nothing to do. A button whose cost isn't covered is dimmed,
-- and tells why when it is pressed.
local function show_action(button, lacking, status)
    for _, name in ipairs({ "btn_upgrade", "btn_clear" }) do
        ZVUINew.SetActiveSelf(name == button and not status, card.root, "frame/" .. name)
    end
    ZVUINew.SetTextOneStr(status and texts.get(status) or "", card.root, "frame/status")
    refusal = lacking
    ZVUINew.SetPanelAlpha(lacking and 0.4 or 1, card.root:Find("frame/" .. button))
end

-- What the building's full store holds, and what the next level adds.
local function show_yield()
    local resource, full
    if building then resource, full = stores.yield(building, buildings.level(building)) end
    ZVUINew.SetActiveSelf(resource ~= nil, card.root, "frame/yield")
    if not resource then return end
    local _, more = stores.yield(building, buildings.level(building) + 1)
    ZVUINew.SetImg("res_" .. resource, card.root, "frame/yield/icon")
    local amount = more and GROWTH:format(texts.number(full), texts.number(more - full)) or texts.number(full)
    ZVUINew.SetTextOneStr(amount, card.root, "frame/yield/label")
end

local function refresh()
    if not card.root then return end
    local name = texts.field("doc_town", building or area, "name")
    ZVUINew.SetTextOneStr(building and TITLE:format(name, texts.get(LEVEL, buildings.level(building))) or name, card.root, "frame/title")
    ZVUINew.SetTextOneStr(texts.field("doc_town", building or area, "text"), card.root, "frame/text")
    show_yield()
    if area then return show_action("btn_clear", show_cost(fog.cost(area))) end

    local upgrade = buildings.next_upgrade(building)
    local rising = buildings.progress()
    local status = not upgrade and HIGHEST or rising == building and RISING or rising and BUSY
    if status == HIGHEST or status == RISING then upgrade = { cost = {} } end
    show_action("btn_upgrade", show_cost(upgrade.cost, upgrade.seconds), status)
end

function card.open()
    refresh()
    selection.SceneObject.Active = building ~= nil
    if building then
        local plot = buildings.plot(building)
        selection.Position = buildings.site(building).Position
        local width = plot.width * map.CELL + SELECTION_MARGIN
        local depth = plot.depth * map.CELL + SELECTION_MARGIN
        selection.LocalScale = Vector3(width, depth, 1) / SELECTION_SIZE
    end
    MsgManager.Broadcast("City:action_selected", { id = building or area })
end

function card.close()
    selection.SceneObject.Active = false
end

function card.step_aside()
    windows.close(card)
end

local function show(new_building, new_area)
    building = new_building
    area = new_area
    windows.close_dialog()
    sounds.play("open")
    if card.root then card.open() else windows.open(card) end
end

function card.show_building(id)
    show(id, nil)
end

function card.show_area(id)
    show(nil, id)
end

local function chosen() return building or area end

function card.btn_upgrade(button)
    if refusal then return notice.show(texts.get(refusal)) end
    buildings.upgrade(building, { button = button, done = requests.if_still(chosen, card.step_aside) })
end

function card.btn_clear(button)
    if refusal then return notice.show(texts.get(refusal)) end
    fog.clear(area, { button = button, done = requests.if_still(chosen, card.step_aside) })
end

function card.start(town)
    selection = town:Find("selection")
    for _, name in ipairs({ "city_rules", "city_building", "player_info" }) do tables.watch(name, refresh) end
    -- The fog has heard of it by now. The answer that would close the card may be lost.
    tables.watch("city_area", function()
        if area and not fog.covers(area) then card.step_aside() end
    end)
end

return card
