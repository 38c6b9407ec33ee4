-- The field of a card battle before the fight: the clearing, the camera, the place markers and the heroes' models.
local tables = require "shared.tables"
local team = require "shared.team"
local texts = require "shared.texts"

local card_field = { SCENE = 99 }

local Fight = ZorvGame
local LEVEL = 632           -- a text id
local OWN_YAW, RIVAL_YAW = 45, 225
local CAMERA_OFFSET = Vector3(17.7, 17.5, -17.7)
local FIELD_OF_VIEW = 23
local CAMERA_AIM = Vector3(-0.45, 0, 0.45)           -- from the field's centre, to leave room for the heads
local HEAD_HEIGHT = 2

local field                 -- the view of the markers
local own, rivals           -- by place: { hero, view }
local chosen = {}           -- where the player has put his heroes last, by hero id

local function point(pair)
    return Vector3(pair[1], 0, pair[2])
end

local function points(pairs_of_numbers)
    local list = {}
    for place, pair in ipairs(pairs_of_numbers) do list[place] = point(pair) end
    return list
end

local function heads()
    return Fight.LayoutMgr.Instance:GetLogicModule(Fight.LogicModuleIndex.eLM_PanelHead)
end

local function place_camera(center)
    local camera = Fight.CameraMgr.Instance
    camera.m_CameraRoot.Euler = Vector3.Zero
    camera.m_camTrans.LocalPosition = Vector3.Zero
    camera.m_camTrans.LocalEuler = Vector3.Zero
    camera.m_cam.Near = 1
    camera.m_cam.Far = 200
    camera:PlayCardAnim(center, FIELD_OF_VIEW, center + CAMERA_AIM, CAMERA_OFFSET, 0)
    camera:SetAudioListenerPos(center)          -- no hero carries the listener here
end

local function add_hero(hero, position, yaw, loaded)
    local info = Fight.MtCreatureInfo()
    info.resId = Fight.HeroPhotoMgr.GetShowData(hero.id).ResId
    info.startPos = position
    info.startDir = Vector3(0, yaw, 0)
    info.headType = Fight.eShowHeadType.PVP_Camp
    info.headPos = HEAD_HEIGHT
    local view = Fight.CViewObjectMgr.Instance:Create(Fight.CViewCreature)
    view:Create(info, function() loaded(view) end)
    view:SetLevel(hero.level, texts.get(LEVEL, hero.level))
    view:SetCampIcon(hero.id)
    return { hero = hero, view = view }
end

-- A hero's marker has the colour of his role.
local function color_markers()
    local rules = tables.static("cards")
    for place in ipairs(rules.own_places) do
        if own[place] then
            field:ShowPosQuality(true, place, rules.role_qualities[team.hero(own[place].hero.id).role])
        else
            field:HidePosQuality(true, place)
        end
    end
end

-- The heroes by place. Each has the place that the player has chosen for him, or else his usual one, or else the first that is free.
local function seat(heroes)
    local usual = tables.static("cards").first_places
    local seats, waiting = {}, {}
    for _, hero in ipairs(heroes) do
        local place = chosen[hero.id]
        if place and not seats[place] then seats[place] = hero else table.insert(waiting, hero) end
    end
    for _, hero in ipairs(waiting) do
        local place = usual[hero.id]
        if not place or seats[place] then
            place = 1
            while seats[place] do place = place + 1 end
        end
        seats[place] = hero
    end
    return seats
end

local function fill(heroes, ready)
    local rules = tables.static("cards")
    local own_places = points(rules.own_places)
    local rival_places = points(rules.rival_places)
    local missing = #heroes + #rules.rivals
    local function count()
        missing = missing - 1
        if missing == 0 then ready() end
    end

    Fight.LayoutMgr.Instance:OpenPanel(Fight.LogicModuleIndex.eLM_PanelHead)
    heads():ChangePlaneDis(CAMERA_OFFSET:Length())
    field = Fight.CViewObjectMgr.Instance:Create(Fight.CViewCardBattleField)
    Fight.BattleFieldMgr.Instance:SetBattleField(field)
    field:ShowPosition(own_places, rival_places)
    field:ShowBattleEff(point(rules.center), OWN_YAW)
    for place, hero in pairs(seat(heroes)) do
        own[place] = add_hero(hero, own_places[place], OWN_YAW, function(view)
            Fight.BattleFieldMgr.Instance:InitBattleField(view, place)
            count()
        end)
    end
    for place, hero in ipairs(rules.rivals) do
        rivals[place] = add_hero(hero, rival_places[place], RIVAL_YAW, count)
    end
    color_markers()
end

-- Switches to the battle scene and sets the field up for these heroes, each { id, level, skill_lv }. Calls ready when all models stand.
function card_field.open(heroes, ready)
    local ids = {}
    for number, hero in ipairs(heroes) do ids[number] = hero.id end
    own = {}
    rivals = {}
    Fight.CGlobalCommonMgr.SwitchGameScene(false, -1, true)
    place_camera(point(tables.static("cards").center))
    Fight.CViewObjectMgr.Instance:Create(Fight.CViewScene):Create(card_field.SCENE, function() fill(heroes, ready) end, ids, nil, false)
end

-- The hero on one of the player's places, or nil.
function card_field.hero_on(place)
    return own[place] and own[place].hero
end

-- Follows a swap that the player has made by dragging; the models have moved already.
function card_field.swapped(first, second)
    own[first], own[second] = own[second], own[first]
    for place, member in pairs(own) do chosen[member.hero.id] = place end
    color_markers()
end

function card_field.fade_markers()
    Fight.BattleFieldMgr.Instance:ClearBattleField()
    field:HideAllPosition()
    field:ShowBattleDisappearEff(point(tables.static("cards").center), OWN_YAW)
end

-- Ends a side's views without their models. Answers its heroes as the battle wants them, with these changes
-- to their numbers, and the models by place.
local function take_side(side, changes)
    local heroes, models = {}, {}
    for place in ipairs(tables.static("cards").own_places) do
        local seat = side[place]
        if seat then
            local hero = seat.hero
            table.insert(heroes, {
                id = hero.id, level = hero.level, star = 0, skill_lv = hero.skill_lv,
                battle_index = place, force = 0, camp = 1, prop_list = changes,
            })
            models[place] = seat.view:TakeEnt(0)
            seat.view.m_Destory = true
        end
    end
    return heroes, models
end

-- Gives the models up to the battle. Answers its request without a seed, and the models of both sides.
function card_field.hand_over()
    local own_heroes, own_models = take_side(own)
    local rival_heroes, rival_models = take_side(rivals, tables.static("cards").rival_changes)
    field.m_Destory = true
    return { atk_hero_list = own_heroes, def_hero_list = rival_heroes }, { left_ent_dict = own_models, right_ent_dict = rival_models }
end

-- The client ends the views itself when it leaves the battle scene.
function card_field.close()
    Fight.BattleFieldMgr.Instance:ClearBattleField()
    heads():ResetCamAndDis()
    Fight.LayoutMgr.Instance:ClosePanel(Fight.LogicModuleIndex.eLM_PanelHead)
    field = nil
    own = nil
    rivals = nil
end

return card_field
