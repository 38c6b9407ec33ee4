-- The objects of one march that is in view: its line, and either soldiers or a banner with footprints. The client's ArmyMove moves them.
local army = {}
army.__index = army

-- The raiders' is dark, so that colour-blind players know it from the allies'.
local COLORS = { ours = Color(0.24, 0.49, 0.85), ally = Color(0.1, 0.52, 0.38), enemy = Color(0.57, 0.18, 0.2) }
local LINE_WIDTH = { near = 0.055, middle = 0.19 }
local SOLDIERS = 20
local ABREAST = 4
local SPACING = 0.075
local TURN_SPEED = 240
local GREATEST_LAG = 0.2
local BANNER_SIZE = 0.042               -- for each unit of the camera's height
local HEAD_HEIGHT = 0.7                 -- where a banner has the middle of its head, as a share of its size
local TROOP_REACH, BANNER_REACH, REACH_BY_HEIGHT = 0.35, 0.2, 0.02         -- how far beside the army a click may be
local PRINT_SCALE = 0.005               -- of the footprints' root: world units for each pixel of their sprite
local PRINT_SPEED, PRINT_FADE = -1, 320

local FORMATION = {}
for i = 0, SOLDIERS - 1 do
    FORMATION[i + 1] = Vector3((i % ABREAST - (ABREAST - 1) / 2) * SPACING, 0, (2 - i // ABREAST) * SPACING)
end

local marches, prints                   -- the pools

local function pool_at(root)
    local pool = MapItemPool()
    pool:Init(root, 1, 0)
    pool:SetCanRemove(false)
    return pool
end

local function give_back(pool, item)
    item.SceneObject.Active = false
    pool:AddItem(item)
end

function army.open(root)
    marches = pool_at(root:Find("marches"))
    prints = pool_at(root:Find("prints"))
    ZVMapUtil.InitMapMarchMaterial(root:Find("soldier_look"))
end

-- Lets the army walk on along this leg of its way.
function army:walk(leg)
    local route = self.route
    self.move:StartMove(leg, route.points, route.points, route.length, route.distances[leg])
end

-- Puts the army where the server's clock says that it is, and lets it walk on from there.
function army:place()
    local route = self.route
    local x, z, leg = route:locate()
    self.centre.LocalPosition = Vector3(x, 0, z)
    self.centre.Rotation = WorldMarchRoadUtil.LookRotationBetween(route.points[leg + 1], route.points[leg])
    self.banner.Position = self.centre.Position
    self:walk(leg)
    if self.has_soldiers then
        self:face(leg)
        self:line_up()
    end
end

-- Lets the soldiers look along this leg of the way. The camera looks to the north, so those who march there show their backs.
function army:face(leg)
    local way = self.route.points[leg + 1] - self.route.points[leg]
    local view = way.Z > 0 and "_back" or ""
    if math.abs(way.X) > math.abs(way.Z) then view = way.X > 0 and "_right" or "_left" end
    self.leg = leg
    for _, soldier in ipairs(self.soldiers) do ZVMapUtil.SetMapSprite(soldier, "soldier_" .. self.route.march.side .. view, "sprite") end
end

-- A stalled frame, or a correction of the clock, leaves the army behind the server's.
function army:keep_time(x, z, leg)
    local centre = self.centre.LocalPosition
    if math.abs(centre.X - x) + math.abs(centre.Z - z) > GREATEST_LAG then self:place() end
    if self.has_soldiers and leg ~= self.leg then self:face(leg) end
end

function army:line_up()
    for i, offset in ipairs(FORMATION) do
        local place = self.centre:ToWorld(offset)
        self.move:SetSoldierPos(i - 1, place.X, place.Y, place.Z)
    end
end

function army:set_soldiers(has_soldiers)
    if has_soldiers == self.has_soldiers then return end
    self.has_soldiers = has_soldiers
    self.banner.SceneObject.Active = not has_soldiers
    self.move:ClearSoldierObjList()
    self.soldiers = {}
    ZVMapUtil.SetActionPrefab(self.slot, has_soldiers and "army" or "", function(troop)
        self.move:InitSoldierData(SOLDIERS)
        self:line_up()
        ZVMapUtil.SetMapMarchMaterial(troop)
        for i = 0, SOLDIERS - 1 do
            self.soldiers[i + 1] = troop:Child(i)
            self.move:AddSoldierTrans(i, troop:Child(i))
        end
        self:face(select(3, self.route:locate()))
        self.move:StartSoldierMove(false)
    end)
end

function army:lay_footprints()
    local points = self.route.points
    for i = 2, #points do
        local item = prints:GetItem("prints", false)
        local from = points[i - 1] / PRINT_SCALE
        local to = points[i] / PRINT_SCALE
        local angle = -math.deg(math.atan(to.Z - from.Z, to.X - from.X))
        ZVMapUtil.SetMoveFootprint(item, from, to, "footprints", angle, Vector3.Distance(from, to), PRINT_SPEED, PRINT_FADE)
        table.insert(self.prints, item)
    end
end

function army:fit_banner(height)
    local size = BANNER_SIZE * height
    ZVUINew.SetLocalScale(size, size, size, self.banner)
end

-- Whether a click on this point of the ground means the army. A banner's head covers the ground behind its place.
function army:covers(point, height)
    local x, z = self.route:locate()
    local behind = self.has_soldiers and 0 or HEAD_HEIGHT * BANNER_SIZE * height
    local reach = (self.has_soldiers and TROOP_REACH or BANNER_REACH) + REACH_BY_HEIGHT * height
    return math.sqrt((x - point.X) ^ 2 + (z + behind - point.Z) ^ 2) < reach
end

function army.new(route, view)
    local root = marches:GetItem("march", false)
    local side = route.march.side
    local move = ArmyMoveMgr.Instance:CreateArmyMove()
    local self = setmetatable({ route = route, root = root, zone = view.zone, prints = {}, soldiers = {}, move = move }, army)
    self.centre = root:Find("centre")
    self.banner = root:Find("banner")
    self.slot = root:Find("soldiers")

    local path = root:Find("path").SceneObject:Get("RTSBattlePath")
    local color = COLORS[side]
    path:ClearGradient()
    path:SetPathSegment(route.length)
    path:SetWayPoint(route.points)
    path:SetPathColor(color.R, color.G, color.B, 1)
    path:SetPathWidth(LINE_WIDTH[view.zone])
    if side == "ours" then path:AddSubMaterial() else path:RemoveSubMaterial() end           -- that material shows through the fog
    if view.zone == "middle" then self:lay_footprints() end
    ZVMapUtil.SetMapSprite(self.banner, "army_" .. side, "sprite")
    self:fit_banner(view.height)

    -- The line pales behind an army, unless it walks in rounds and so comes there again. Where a round begins anew, it stays where it has
    -- arrived, so that it wheels round as at any other corner.
    local repeats = route.march.repeats
    local start_again = repeats and function() self:walk(select(3, route:locate())) end or nil
    move:Init(Const.FrameRate, not repeats and path or nil, self.centre, self.banner, self.slot, nil, nil, TURN_SPEED, start_again, nil)
    move:AddLayoutFollowPoint(0, FORMATION)
    move:SetCurLayout(EnumMarchRoadLayout.Crownded, 0)
    move:SetSpeed(route.speed)
    move:SetSoldierSpeed(route.speed)
    self:set_soldiers(false)
    self:place()
    return self
end

function army:remove()
    self:set_soldiers(false)
    ArmyMoveMgr.Instance:RemoveArmyMove(self.move)
    for _, item in ipairs(self.prints) do give_back(prints, item) end
    give_back(marches, self.root)
end

return army
