-- The signs that follow things in the town: a plate at each building, a bubble above each store and find, a lock on each area under fog,
-- and the timer above an upgrade.
local buildings = require "city.buildings"
local camera = require "city.camera"
local card = require "city.card"
local finds = require "city.finds"
local fog = require "city.fog"
local goal = require "city.goal"
local map = require "city.map"
local stores = require "city.stores"
local frames = require "shared.frames"
local notice = require "shared.notice"
local requests = require "shared.requests"
local sounds = require "shared.sounds"
local texts = require "shared.texts"
local top_bar = require "top_bar"

local signs = { name = "City", layer = "Main" }

local SECONDS, NO_CONNECTION = 304, 308             -- text ids
local LOCK_HEIGHT, FIND_HEIGHT = 2.6, 1.4
local PLATE_MARGINS = 44                            -- beside a plate's text: the level, and some room
local GAIN_SECONDS, GAIN_RISE, GAIN_PITCH = 1.4, 72, 36

local plates, bubbles, locks, chests, timer

local function copy(pattern, number)
    local sign = ZVUINew.AddChild(signs.root.SceneObject, signs.root:Find(pattern).SceneObject).Transform
    sign.SiblingIndex = 0           -- below the timer and the goal
    if number then sign.Name = ZVUINew.SetParams(pattern, { number }) end
    ZVUINew.SetActiveSelf(true, sign)
    return sign
end

local function follow(sign, target)
    ZVUINew.UIFollowTarget(sign, target, signs.root, ZVUIManager.uiCamera, camera.lens)
end

-- Shows a sign above a place of the ground.
local function hold(sign, is_shown)
    ZVUINew.SetActiveSelf(is_shown, sign.root)
    if not is_shown then return end
    local point = ZVUIManager.uiCamera:ScreenToWorld(camera.lens:WorldToScreen(sign.place))
    sign.root.Position = Vector3(point.X, point.Y, signs.root.Position.Z)
end

local function add_sign(pattern, place, height)
    local sign = copy(pattern, place.area)
    camera.drag_by(sign)
    return { root = sign, place = Vector3(place.x * map.CELL, height, place.z * map.CELL) }
end

-- Lets what the player has gained fly from a sign to the top bar, and its amounts rise.
local function celebrate(sign, gains)
    sounds.play("reward")
    local line = 0
    for _, resource in ipairs(top_bar.RESOURCES) do
        if (gains[resource] or 0) > 0 then
            local gain = copy("gain")
            local start = signs.root:ToLocal(sign.Position) + Vector3(0, GAIN_PITCH * line, 0)
            ZVUINew.SetImg("res_" .. resource, gain, "icon")
            ZVUINew.SetTextOneStr("+" .. texts.number(gains[resource]), gain, "label")
            frames.glide(0, 1, GAIN_SECONDS, 0, function(share)
                ZVUINew.SetTransPos(start.X, start.Y + GAIN_RISE * share, 0, gain)
                ZVUINew.SetPanelAlpha(math.min(1, 3 - 3 * share), gain)
            end, function() ZVUINew.DestroySelf(gain) end)
            top_bar.fly(resource, sign)
            line = line + 1
        end
    end
end

-- The answer to a press on a sign. If the player has left the town meanwhile, the sign has gone.
local function celebration(sign)
    return requests.if_still(function() return signs.root end, function(gains) celebrate(sign, gains) end)
end

local function show_timer(id, share, seconds)
    ZVUINew.SetActiveSelf(id ~= nil, timer)
    if not id then return end
    follow(timer, buildings.site(id):Find("top"))
    ZVUINew.SetTextureFillAmount(share, timer, "fill")
    local is_stuck = seconds == 0 and not NetSocketProtocol.IsConnected()
    ZVUINew.SetTextOneStr(texts.get(is_stuck and NO_CONNECTION or SECONDS, seconds), timer, "label")
end

function signs.step()
    if not signs.root then return end
    local rising, share, seconds = buildings.progress()
    for id, plate in pairs(plates) do
        ZVUINew.SetActiveSelf(id ~= rising, plate.sign)         -- it would hide the worker
        follow(plate.sign, plate.target)
        if plate.level ~= buildings.level(id) then
            plate.level = buildings.level(id)
            ZVUINew.SetTextOneStr(tostring(plate.level), plate.sign, "level/label")
        end
    end
    for id, bubble in pairs(bubbles) do
        local is_shown = id ~= rising and stores.is_ready(id)
        ZVUINew.SetActiveSelf(is_shown, bubble)
        if is_shown then
            ZVUINew.SetImg("res_" .. stores.yield(id), bubble, "icon")
            follow(bubble, buildings.site(id):Find("top"))
            ZVUINew.SetTextureFillAmount(stores.share(id), bubble, "fill")
        end
    end
    for area, lock in pairs(locks) do hold(lock, fog.covers(area)) end
    for area, chest in pairs(chests) do hold(chest, finds.is_open(area)) end
    show_timer(rising, share, seconds)
end

function signs.open()
    plates = {}
    bubbles = {}
    locks = {}
    chests = {}
    timer = signs.root:Find("timer")
    for number, plot in ipairs(map.lists().buildings) do
        local sign = copy("plate")
        ZVUINew.SetTextOneStr(texts.field("doc_town", plot.id, "name"), sign, "label")
        sign.SizeDelta = Vector2(ZVUINew.GetUGUITextPreferredSize(sign, "label").X + PLATE_MARGINS, sign.SizeDelta.Y)
        plates[plot.id] = { sign = sign, target = buildings.site(plot.id):Find("foot") }
        bubbles[plot.id] = copy("btn_store", number)
        camera.drag_by(bubbles[plot.id])
    end
    for _, place in ipairs(map.lists().signs) do locks[place.area] = add_sign("btn_area", place, LOCK_HEIGHT) end
    for _, place in ipairs(map.lists().finds) do chests[place.area] = add_sign("btn_find", place, FIND_HEIGHT) end
    signs.step()
    goal.show_in(signs.root:Find("btn_goal"))
    camera.zoom_over(signs.root)
end

function signs.close()
    goal.show_in(nil)
end

-- The bubble above a building's store; nil while the town's window is closed.
function signs.store(id)
    return signs.root and bubbles[id]
end

function signs.btn_area(_, area)
    card.show_area(area)
end

function signs.btn_store(button, number)
    stores.collect(map.lists().buildings[number].id, { button = button, done = celebration(button) })
end

function signs.take_find(area)
    local sign = chests[area].root
    -- While the server is being asked, the sign takes no press, but the find itself still would.
    if not ZVUINew.GetComponent("ZVUIEvent", sign).Enabled then return end
    local celebrate_find = celebration(sign)
    finds.take(area, { button = sign, done = function(gains)
        celebrate_find(gains)
        -- Earlier, the notice would cover the amounts that rise. By then, the player may be in a story, where news wait.
        frames.after(GAIN_SECONDS, function() notice.tell(texts.field("doc_town", area, "find")) end)
    end })
end

function signs.btn_find(_, area) signs.take_find(area) end

function signs.btn_goal() goal.go() end

return signs
