-- The town: puts up its scene, starts the modules that fill it, and hides it while the player is elsewhere.
--
-- Other modules can follow the town with MsgManager.AddListener. Its keys are "City:action_shown" and, with the entry `id`,
-- "City:action_selected" (the card is open), "City:action_upgrade_started", "City:action_upgrade_finished" and "City:action_area_cleared".
local buildings, camera, card, fog = require "city_buildings", require "city_camera", require "city_card", require "city_fog"
local map, people, signs = require "city_map", require "city_people", require "city_signs"
local frames, messages, windows = require "frames", require "messages", require "windows"

local city = {}

local HAZE, HAZE_START, HAZE_END = "#cfe6ef", 60, 220

local root
local is_hidden = false

-- A return from a battle switches the scene's fog off right after its notice, so the town sets its own a frame later.
local function set_haze()
    frames.remove(set_haze)
    ZVUINew.InitSceneFog(HAZE, HAZE_START, HAZE_END)
end

local function step(seconds)
    camera.step(seconds)
    buildings.step()
    signs.step()
end

local function tap(object, point)
    local building, area = buildings.id_of(object), map.area_at(point)
    if building then card.show_building(building)
    elseif fog.covers(area) then card.show_area(area)
    else windows.close(card) end
end

function city.show()
    is_hidden = false
    if not root then return end
    root.SceneObject.Active = true
    camera.enter()
    windows.open(signs)
    frames.add(step)
    frames.add(set_haze)
    SoundManager.PlayBGAsync("bgm_town")
    MsgManager.Broadcast("City:action_shown")
end

function city.hide()
    is_hidden = true
    if not root then return end
    frames.remove(step)
    frames.remove(set_haze)
    ZVUINew.InitSceneFog(HAZE, 0, 0)
    windows.close(card)
    windows.close(signs)
    camera.leave()
    root.SceneObject.Active = false
end

function city.is_shown()
    return root ~= nil and not is_hidden
end

-- The transform in the middle of a building's plot. The ids are those of the table city_building.
function city.building(id)
    return buildings.site(id)
end

function city.camera()
    return camera.lens
end

-- Glides to a building.
function city.look_at(id)
    camera.glide_to(buildings.site(id).Position)
end

-- Calls done, if given, when the town stands.
function city.start(done)
    messages.listen("user:action_close_maincity", city.hide)
    messages.listen("user:action_open_maincity", city.show)
    ResMgr.LoadPrefab("ui/scene/town/town", function(_, town)
        if not town then return end
        root = town.Parent
        ZVUINew.SetLayer(camera.LAYER, root)
        camera.start(town, tap)
        people.start(town)
        fog.start(town)
        buildings.start(town)
        card.start(town)
        people.populate()
        if is_hidden then city.hide() else city.show() end
        if done then done() end
    end, nil, SceneObject("city_scene"))
end

function city.stop()
    if root then root.SceneObject:Destroy() end
    root = nil
end

return city
