-- The bar above all screens: the player's wood, stone and gold, and a button for each screen.
local tables = require "shared.tables"
local texts = require "shared.texts"
local windows = require "shared.windows"

local top_bar = { name = "TopBar", layer = "Bar", RESOURCES = { "wood", "stone", "gold" } }

local ORDER = { "Settings", "Mail", "World", "Story", "Heroes" }      -- from the right
local FIRST_BUTTON = Vector2(-68, -48)
local BUTTON_PITCH = 88
local CAPTION_WIDTH = 72
local LARGEST_BADGE = 99
local ROLL_SECONDS, FLIGHT_SECONDS, OUT_QUAD = 1, 0.6, 6
local FLYING_ICONS, FLIGHT_STAGGER = 5, 0.08

local screens, buttons, badges = {}, {}, {}         -- by the screen's name
local shown, rolls = {}, {}                         -- by resource

local function show_amount(resource, amount)
    shown[resource] = math.floor(amount + 0.5)
    ZVUINew.SetTextOneStr(texts.number(shown[resource]), top_bar.root, resource .. "/label")
end

local function show_resources(player)
    if not top_bar.root then return end
    for _, resource in ipairs(top_bar.RESOURCES) do
        if rolls[resource] then rolls[resource]:Kill() end
        -- A tween's numbers aren't exact above 16 million, so the last one is replaced.
        if shown[resource] then
            rolls[resource] = ZVUINew.TweenTo(shown[resource], player[resource], ROLL_SECONDS, OUT_QUAD, function(amount)
                show_amount(resource, amount)
            end, function() show_amount(resource, player[resource]) end)
        else
            show_amount(resource, player[resource])
        end
    end
end

-- A long caption gets smaller, since a second line has no room.
local function show_caption(button, text)
    local label = button:Find("caption/label")
    ZVUINew.SetTextOneStr(text, label)
    local scale = math.min(1, CAPTION_WIDTH / ZVUINew.GetUGUITextPreferredSize(label).X)
    label.LocalScale = Vector3(scale, scale, 1)
end

-- Gives a screen its button, which opens its window, or calls its enter() if it has one. Before that, the other screens' give_way() is
-- called, so that none opens that is still loading. The screen's `caption` is a text id and its `icon` a sprite. Call it before the bar
-- opens.
function top_bar.register(screen)
    if not (screen.name and screen.caption and screen.icon) then
        error(windows.file_of(screen) .. ": a screen with a button needs a `name`, a `caption` and an `icon`", 0)
    end
    screens[screen.name] = screen
end

-- Each screen needs its place in ORDER, and each place its screen.
local function check_order()
    local has_place = {}
    for _, name in ipairs(ORDER) do has_place[name] = true end
    for name, screen in pairs(screens) do
        if not has_place[name] then
            error(("%s: the screen's name is %q, which isn't in ORDER in top_bar.lua; that has %s")
                :format(windows.file_of(screen), name, table.concat(ORDER, ", ")), 0)
        end
    end
    for _, name in ipairs(ORDER) do
        if not screens[name] then
            error(("top_bar.lua: ORDER has %q, but no screen of that name. Is its module in SCREENS in game.lua?"):format(name), 0)
        end
    end
end

-- A screen's button, by the screen's name; nil until the bar has opened.
function top_bar.button(name)
    return buttons[name]
end

-- Shows a count on a screen's button; 0 hides it.
function top_bar.set_badge(screen, count)
    badges[screen.name] = count
    ZVUINew.SetActiveSelf(count > 0, buttons[screen.name], "badge")
    ZVUINew.SetTextOneStr(count > LARGEST_BADGE and LARGEST_BADGE .. "+" or tostring(count), buttons[screen.name], "badge/label")
end

-- Lets some icons of a resource fly from an object to its counter.
function top_bar.fly(resource, from)
    local goal = ZVUINew.GetTrans(top_bar.root, resource .. "/icon")
    if not goal then return end
    for i = 1, FLYING_ICONS do
        local icon = ZVUINew.AddChild(top_bar.root.SceneObject, goal.SceneObject).Transform
        local start = top_bar.root:ToLocal(from.Position)
        local finish = top_bar.root:ToLocal(goal.Position)
        local bend = Vector3(60 * (i - 3), 0, 0)
        icon.LocalPosition = start
        ZVUINew.TweenTo(0, 1, FLIGHT_SECONDS, OUT_QUAD, function(share)
            local place = Vector3.Lerp(start, finish, share) + bend * math.sin(math.pi * share)
            ZVUINew.SetTransPos(place.X, place.Y, 0, icon)
        end, function() ZVUINew.DestroySelf(icon) end):SetDelay((i - 1) * FLIGHT_STAGGER)
    end
end

function top_bar.open()
    local pattern = top_bar.root:Find("btn_screen")
    local place = FIRST_BUTTON
    for number, name in ipairs(ORDER) do
        local button = ZVUINew.AddChild(top_bar.root.SceneObject, pattern.SceneObject).Transform
        button.Name = ZVUINew.SetParams(pattern.Name, { number })
        button.AnchoredPosition = place
        ZVUINew.SetActiveSelf(true, button)
        ZVUINew.SetImg(screens[name].icon, button, "icon")
        show_caption(button, texts.get(screens[name].caption))
        buttons[name] = button
        place = place - Vector2(BUTTON_PITCH, 0)
        top_bar.set_badge(screens[name], badges[name] or 0)
    end
    if tables.get("player_info") then show_resources(tables.get("player_info")) end
end

-- Does what a press on a screen's button does.
function top_bar.visit(name)
    local screen = screens[name]
    if not screen.enter then return windows.open(screen) end
    windows.close_dialog()
    for _, other in pairs(screens) do
        if other ~= screen and other.give_way then other.give_way() end
    end
    screen.enter()
end

function top_bar.btn_screen(_, number) top_bar.visit(ORDER[number]) end

function top_bar.start()
    check_order()
    tables.watch("player_info", show_resources)
    windows.open(top_bar)
end

return top_bar
