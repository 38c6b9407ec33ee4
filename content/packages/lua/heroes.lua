-- The Heroes screen: the player looks at each hero in the showcase, and picks the team.
local frames = require "shared.frames"
local notice = require "shared.notice"
local tables = require "shared.tables"
local team = require "shared.team"
local texts = require "shared.texts"
local top_bar = require "top_bar"
local waiting = require "shared.waiting"

local heroes = { name = "Heroes", layer = "Dialog", caption = 14, icon = "menu_heroes" }

local TEXTS = {
    leader = 601, in_team = 602, at_home = 603,
    take_along = 604, leave_at_home = 605,
    level_line = 607,
    leader_stays = 608, cannot_lead = 609, team_is_full = 614,
    trained = 616,
}
local SKILLS = 3
local LIST_X, LIST_TOP = -444, 228
local LIST_HEIGHT, ROW_PITCH = 520, 104
local SMALLEST_ROW = 0.77           -- the scale at which half a row more than six can be seen, so that nobody overlooks the others
local GOLD, GREEN, QUIET = "#f5b942", "#7de09a", "#9fb3c8"
local PATIENCE, FADE_SECONDS = 0.5, 0.2
local TURNS_PER_SCREEN = 2.5        -- how often a drag across the whole screen turns the model

local chosen, fading
local picture, stand_in     -- the showcase switches the picture on and off
local rows = {}             -- by hero
local known_level           -- of the leader, when the team was last heard of

local function showcase()
    return ZorvGame.HeroPhotoMgr.Instance
end

-- If there are more rows than the window holds, they shrink, and from a certain number on they scroll. Then the list begins where the
-- chosen hero can be seen.
local function add_rows()
    for _, row in pairs(rows) do ZVUINew.DestroySelf(row) end
    rows = {}
    local pattern = heroes.root:Find("frame/btn_hero")
    local parent = pattern.Parent
    local left = LIST_X
    local top = LIST_TOP
    local scale = math.min(1, LIST_HEIGHT / (ROW_PITCH * #team.owned()))
    local scrolls = scale < SMALLEST_ROW
    ZVUINew.SetActiveSelf(scrolls, heroes.root, "frame/list")
    if scrolls then
        scale = SMALLEST_ROW
        parent = heroes.root:Find("frame/list/content")
        parent.SizeDelta = Vector2(0, ROW_PITCH * scale * #team.owned())
        left = 0
        top = parent.SizeDelta.Y / 2
    end
    for number, hero in ipairs(team.owned()) do
        local row = ZVUINew.AddChild(parent.SceneObject, pattern.SceneObject).Transform
        row.Name = ZVUINew.SetParams("btn_hero", { hero.id })
        row.AnchoredPosition = Vector2(left, top - (number - 0.5) * ROW_PITCH * scale)
        row.LocalScale = Vector3(scale, scale, 1)
        if scrolls and hero.id == chosen then
            parent.AnchoredPosition = Vector2(0, math.max(0, number * ROW_PITCH * scale - LIST_HEIGHT))
        end
        ZVUINew.SetActiveSelf(true, row)
        ZVUINew.SetImg("hero_" .. hero.id, row, "portrait")
        rows[hero.id] = row
    end
end

local function show_row(id)
    local row = rows[id]
    local place = team.place_of(id)
    ZVUINew.SetImg(id == chosen and "row_selected" or "row", row)
    ZVUINew.SetTextOneStr(texts.field("doc_hero", id, "name"), row, "name")
    ZVUINew.SetTextOneStr(texts.get(place == 1 and TEXTS.leader or place and TEXTS.in_team or TEXTS.at_home), row, "status")
    ZVUINew.SetColor(place == 1 and GOLD or place and GREEN or QUIET, row, "status")
    ZVUINew.SetActiveSelf(place == 1, row, "star")
    ZVUINew.SetPanelAlpha(place and 1 or 0.45, row, "portrait")
end

local function show_details()
    local details = heroes.root:Find("frame/details")
    local place = team.place_of(chosen)
    ZVUINew.SetTextOneStr(texts.field("doc_hero", chosen, "name"), details, "name")
    ZVUINew.SetTextOneStr(texts.get(TEXTS.level_line, texts.field("doc_hero", chosen, "title"), team.hero(chosen).level), details, "title")
    for number = 1, SKILLS do
        local row = details:Find("skill_" .. number)
        local skill = team.skill(chosen, number)
        ZVUINew.SetImg("skill_" .. skill, row, "icon")
        ZVUINew.SetTextOneStr(texts.field("doc_hero_skill", skill, "name"), row, "name")
        ZVUINew.SetTextOneStr(texts.field("doc_hero_skill", skill, "text"), row, "text")
    end

    -- A button that doesn't apply is dimmed, and tells why when it is pressed.
    ZVUINew.SetTextOneStr(texts.get(place and TEXTS.leave_at_home or TEXTS.take_along), details, "btn_member/label")
    local is_shut_out = not place and team.is_full()
    ZVUINew.SetActiveSelf(place == 1 or is_shut_out, details, "btn_member/dim")
    ZVUINew.SetActiveSelf(place == 1 or is_shut_out or not team.can_lead(chosen), details, "btn_lead/dim")
end

-- The heroes have drilled, wherever the player is.
local function tell_of_level()
    local level = team.hero(team.heroes()[1]).level
    if known_level and level > known_level then notice.tell(texts.get(TEXTS.trained)) end
    known_level = level
end

local function show()
    if not heroes.root then return end
    for _, hero in ipairs(team.owned()) do show_row(hero.id) end
    show_details()
end

-- The model's picture covers its stand-in, whose dots would have the window drawn anew in every frame.
local function follow_picture()
    stand_in.Active = not picture.Active
end

-- The portrait stands in for a model that is slow to come.
local function show_stand_in(id)
    local part = stand_in.Transform
    if fading then fading:Kill() end
    ZVUINew.SetImg("hero_" .. id, part, "portrait")
    ZVUINew.SetPanelAlpha(0, part)
    fading = ZVUINew.TweenPanelAlpha(1, FADE_SECONDS, part):SetDelay(PATIENCE)
end

local function choose(id)
    chosen = id
    show_stand_in(id)
    showcase():ShowPhoto(ZorvGame.HeroPhotoMgr.GetShowData(id))
    show()
end

-- An edit on the server can bring a hero, or take one away, while the player looks.
local function follow_owned()
    if not heroes.root then return end
    local count = 0
    for _ in pairs(rows) do count = count + 1 end
    local is_same = count == #team.owned()
    for _, hero in ipairs(team.owned()) do is_same = is_same and rows[hero.id] ~= nil end
    if not is_same then add_rows() end
    if not team.hero(chosen) then choose(team.heroes()[1]) end
end

function heroes.open()
    chosen = team.heroes()[1]
    add_rows()
    stand_in = heroes.root:Find("frame/stage/waiting").SceneObject
    waiting.start_dots(stand_in.Transform)
    picture = heroes.root:Find("frame/stage/picture").SceneObject
    showcase():SetRawImage(ZVUINew.GetComponent("RawImage", picture.Transform))
    ZVUINew.GetComponent("ZVUIEvent", heroes.root, "frame/stage").onDrag = function(_, way)
        showcase():RotatePhoto(-way.X * TURNS_PER_SCREEN / ZVUtil.GetScreenSafeArea().Width)
    end
    choose(chosen)
    frames.add(follow_picture)
end

function heroes.close()
    rows = {}
    frames.remove(follow_picture)
    stand_in.Active = false         -- the model goes at once, while the window still fades
    showcase():ResetData()
end

-- Drags turn the hero on his stage; a tap there does nothing.
function heroes.stage() end

function heroes.btn_hero(_, id)
    if id ~= chosen then choose(id) end
end

function heroes.btn_view()
    showcase():ChangePhotoView()
end

function heroes.btn_member(button)
    local place = team.place_of(chosen)
    if place == 1 then
        notice.show(texts.get(TEXTS.leader_stays))
    elseif place then
        team.leave_at_home(chosen, button)
    elseif team.is_full() then
        notice.show(texts.get(TEXTS.team_is_full))
    else
        team.take_along(chosen, button)
    end
end

function heroes.btn_lead(button)
    if not team.can_lead(chosen) then
        notice.show(texts.get(TEXTS.cannot_lead))
    elseif not team.place_of(chosen) and team.is_full() then
        notice.show(texts.get(TEXTS.team_is_full))
    elseif team.place_of(chosen) ~= 1 then
        team.let_lead(chosen, button)
    end
end

function heroes.start()
    top_bar.register(heroes)
    tables.watch("team", function()
        tell_of_level()
        follow_owned()
        show()
    end)
end

return heroes
