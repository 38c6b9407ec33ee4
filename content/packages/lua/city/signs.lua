-- The signs that follow things in the town: a plate at each building, a lock on each area under fog, and the timer above an upgrade.
local buildings, camera, card, fog = require "city.buildings", require "city.camera", require "city.card", require "city.fog"
local goal, map, texts = require "city.goal", require "city.map", require "shared.texts"

local signs = { name = "City", layer = "Main" }

local SECONDS = 304             -- a text id
local LOCK_HEIGHT = 2.6

local plates, locks, timer

local function copy(pattern)
    local sign = ZVUINew.AddChild(signs.root.SceneObject, signs.root:Find(pattern).SceneObject).Transform
    sign.SiblingIndex = 0           -- below the timer and the goal
    ZVUINew.SetActiveSelf(true, sign)
    return sign
end

local function follow(sign, target)
    ZVUINew.UIFollowTarget(sign, target, signs.root, ZVUIManager.uiCamera, camera.lens)
end

local function show_timer(id, share, seconds)
    ZVUINew.SetActiveSelf(id ~= nil, timer)
    if not id then return end
    follow(timer, buildings.site(id):Find("top"))
    ZVUINew.SetTextureFillAmount(share, timer, "fill")
    ZVUINew.SetTextOneStr(texts.get(SECONDS, seconds), timer, "label")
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
    for area, lock in pairs(locks) do
        ZVUINew.SetActiveSelf(fog.covers(area), lock.sign)
        local point = ZVUIManager.uiCamera:ScreenToWorld(camera.lens:WorldToScreen(lock.place))
        lock.sign.Position = Vector3(point.X, point.Y, signs.root.Position.Z)
    end
    show_timer(rising, share, seconds)
end

function signs.open()
    plates, locks, timer = {}, {}, signs.root:Find("timer")
    for _, plot in ipairs(map.lists().buildings) do
        plates[plot.id] = { sign = copy("plate"), target = buildings.site(plot.id):Find("foot") }
        ZVUINew.SetTextOneStr(texts.field("doc_town", plot.id, "name"), plates[plot.id].sign, "label")
    end
    for _, place in ipairs(map.lists().signs) do
        locks[place.area] = { sign = copy("btn_area"), place = Vector3(place.x * map.CELL, LOCK_HEIGHT, place.z * map.CELL) }
        locks[place.area].sign.Name = ZVUINew.SetParams("btn_area", { place.area })
    end
    signs.step()
    goal.show_in(signs.root:Find("hint"))
end

function signs.close()
    goal.show_in(nil)
end

function signs.btn_area(_, area)
    card.show_area(area)
end

return signs
