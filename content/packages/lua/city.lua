-- The town: puts up its scene, starts the modules that fill it, and hides it while the player is elsewhere.
--
-- Other modules can follow the town with MsgManager.AddListener. Its keys are "City:action_shown" and, with the entry `id`,
-- "City:action_selected" (the card is open), "City:action_collected", "City:action_upgrade_started", "City:action_upgrade_finished" and
-- "City:action_area_cleared".
local buildings = require "city.buildings"
local camera = require "city.camera"
local card = require "city.card"
local diagnostics = require "start.diagnostics"
local finds = require "city.finds"
local fog = require "city.fog"
local goal = require "city.goal"
local growth = require "city.growth"
local harbour = require "city.harbour"
local map = require "city.map"
local people = require "city.people"
local signs = require "city.signs"
local stores = require "city.stores"
local view = require "city.view"
local frames = require "shared.frames"
local messages = require "shared.messages"
local tables = require "shared.tables"
local windows = require "shared.windows"

local city = {}

local TEMPLATE = "ui/scene/town/town"
local FILE = TEMPLATE:gsub("/", "%%") .. ".assetbundle"
local PATIENCE = 10             -- frames from the end of a download until the town must stand
local MUSIC_FADE_SECONDS = 1
local HAZE, HAZE_START, HAZE_END = "#cfe6ef", 60, 220

local root
local is_away, is_in_battle = false, false
local is_shown                  -- nil until the town stands

-- The town stands as the start has found it. A building or an area that an edit on the server takes back meanwhile stays as it was.
local function keep_rows(newest, before)
    for id, row in pairs(before or {}) do
        if not newest[id] then
            newest[id] = row
            row.finish = nil            -- of an upgrade that nobody ends any more
        end
    end
end

for _, name in ipairs({ "city_building", "city_area" }) do tables.trim(name, keep_rows) end
tables.trim("city_rules", function(newest, before)
    for _, part in ipairs({ "buildings", "areas" }) do keep_rows(newest[part], before and before[part]) end
end)

-- A return from a battle switches the scene's fog off right after its notice, so the town sets its own a frame later.
local function set_haze()
    if is_shown then ZVUINew.InitSceneFog(HAZE, HAZE_START, HAZE_END) end
end

-- Comes after what pointers do in this frame, since they move the camera, too.
local function step(seconds)
    if not is_shown then return end
    camera.step(seconds)
    harbour.step(seconds)
    signs.step()
end

local function tap(object, point)
    local building = buildings.id_of(object)
    local area = map.area_at(point)
    local find = finds.at(point)
    if building then card.show_building(building)
    elseif find then signs.take_find(find)
    elseif fog.covers(area) then card.show_area(area)
    else windows.close(card) end
end

local function enter()
    root.SceneObject.Active = true
    camera.enter()
    windows.open(signs)
    frames.next(set_haze)
    SoundManager.PlayBGAsync("bgm_town", MUSIC_FADE_SECONDS)            -- as long as the loading tune fades out
    view.show()
    MsgManager.Broadcast("City:action_shown")
end

local function leave()
    view.hide()
    ZVUINew.InitSceneFog(HAZE, 0, 0)
    windows.close(card, true)
    windows.close(signs, true)
    camera.leave()
    root.SceneObject.Active = false
end

local function update()
    local is_wanted = not is_away and not is_in_battle
    if not root or is_wanted == is_shown then return end
    is_shown = is_wanted
    if is_shown then enter() else leave() end
end

-- Hides the town until show(), also across battles.
function city.hide()
    is_away = true
    update()
end

function city.show()
    is_away = false
    update()
end

function city.is_shown()
    return is_shown == true
end

local function follow_battle(key, has_begun)
    messages.listen(key, function()
        is_in_battle = has_begun
        update()
    end)
end

-- The transform in the middle of a building's plot. The ids are those of the table city_building.
function city.building(id)
    return buildings.site(id)
end

-- The transform below which the town stands.
function city.root()
    return root
end

function city.camera()
    return camera.lens
end

-- Glides to a building.
function city.look_at(id)
    camera.glide_to(buildings.site(id).Position)
end

-- The town comes at once, unless its file is still to be downloaded. The client doesn't tell that it can't be loaded.
local function watch_over_start()
    local frames_left = PATIENCE
    local watch
    watch = diagnostics.guarded(function()
        if ResMgr.HasAssetKey("ui", FILE) and not AssetUpdateManager.IsAssetDownloaded("ui", FILE, false, 0) then
            BinDatabase.LoginOver = true            -- before that, the client leaves waiting what it has downloaded
            frames_left = PATIENCE
        end
        frames_left = frames_left - 1
        if not root and frames_left > 0 then return end
        frames.remove(watch)
        if not root then error("The town has no scene; its template belongs into packages/ui/" .. TEMPLATE .. ".bundle", 0) end
    end)
    frames.add(watch)
end

-- Calls done, if given, when the town stands.
function city.start(done)
    follow_battle("user:action_close_maincity", true)
    follow_battle("user:action_open_maincity", false)
    ResMgr.LoadPrefab(TEMPLATE, diagnostics.guarded(function(_, town)
        root = town.Parent
        ZVUINew.SetLayer(camera.LAYER, root)
        camera.start(town, tap)
        people.start(town)
        fog.start(town)
        finds.start(town)
        buildings.start(town)
        stores.start()
        growth.start(town)
        harbour.start(town)
        goal.start()
        card.start(town)
        people.populate()
        frames.add_late(step)
        update()
        if done then done() end
    end), nil, SceneObject("city_scene"))
    if not root then watch_over_start() end
end

function city.stop()
    frames.remove(step)
    if root then root.SceneObject:Destroy() end
    root = nil
    is_shown = nil
end

return city
