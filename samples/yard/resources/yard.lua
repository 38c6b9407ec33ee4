-- Drives what the town doesn't use. The scene calls these functions one after the other, and reads the fields that they set.
local json = require "rapidjson"

local yard = {}

local LAYER = 21
local SIDE, EDIT_SIDE, SAND_SIDE = 20, 8, 16
local GROUPS = {
    NpcMgr = "MainCityNpc", NpcMgr_old = "MainCityNpc",
    CityPathFindMgr = "CityPathFindMgr", CityPathFindMgr_old = "CityPathFindMgr",
}
local TAKEN = { [50004] = true }                -- the boulder's cell of the edit grid
local VALID = 2

local root

local function component(object, name)
    return object.SceneObject:Get(name)
end

local function send(group, action, values, entries)
    entries = entries or {}
    entries.str = json.encode(values)
    ZVUtil.BroadcastMsgToCsharpWithParam(group .. ":" .. action, entries)
end

-- The two groups take the same cells in different forms.
local function send_grid(group, side, is_wall)
    local records = {}
    local ids = {}
    local xs = {}
    local ys = {}
    local pos_x = {}
    local pos_z = {}
    local can_walk = {}
    local blocked = {}
    for i = 1, side * side do
        local x, y = (i - 1) // side, (i - 1) % side
        ids[i] = x * 100 + y
        xs[i] = x
        ys[i] = y
        pos_x[i] = x / 2 + 0.25
        pos_z[i] = y / 2 + 0.25
        can_walk[i] = is_wall(x, y) and 0 or 1
        blocked[i] = 0
        records[i] = { grid_id = ids[i], x = x, y = y, can_walk = can_walk[i], position = { x = pos_x[i], y = 0, z = pos_z[i] } }
    end
    if group == "MainCityNpc" then ZVUtil.InitGridBasicInfoNew(side, ids, xs, ys, pos_x, pos_z, can_walk, blocked)
    else send(group, "action_init_grid_basic_info", { size = side, grid_id_2_coord_list = records }) end
end

-- Lets one manager send the worker round the wall. Sets `arrived` to the cell that the callback names.
function yard.send_worker(name, from, to)
    local group = GROUPS[name]
    local manager = component(root:Find("walk"), name)
    local worker = root:Find("walk/worker")
    yard.arrived = nil
    manager:AddListener()
    send_grid(group, SIDE, function(x, y) return x >= 8 and x <= 11 and y <= 14 end)
    send(group, "action_add_worker", {
        ori_id = from, speed = 8, ignore_diagonal = 0, standby_interval = 1, not_loaf = true, grid_list = {},
    }, { trans = worker, path_trans = root:Find("walk/route") })
    local run = { grid = to, speed = 8, ignore_diagonal = 0, grid_list = {} }
    yard.length = manager:GetPathLength({ trans = worker, str = json.encode(run) })
    send(group, "action_worker_run", run, {
        trans = worker,
        callback = function(x, y)
            send(group, "action_remove_npc", {}, { trans = worker })
            manager:RemoveListener()
            yard.arrived = x * 100 + y
        end,
    })
end

-- The token follows the pointer from cell to cell. The grid shows its two by two cells, and the strip beside it the columns that it has
-- visited.
local function start_edit_grid(lens, input)
    local edit = root:Find("edit")
    local cells = CityCellMgr.Instatnce
    local token = edit:Find("token")
    local trail = component(edit:Find("trail"), "CityEditCell")
    cells:Init(EDIT_SIDE, EDIT_SIDE)
    trail:InitEditCell(EDIT_SIDE, 1, 1, 0.8)

    input.onDragStart = function(object)
        if object == token.SceneObject then
            ZVUINew.InitCityTokenDragLine(edit:Find("origin"), token:Find("head"), 1, edit, 1.8, 0.5, 10, "line")
        end
    end
    input.onDrag = function(object)
        if object ~= token.SceneObject then return end
        local eye = lens.Transform.Position
        local pointer = input.curTouchPosition
        local way = lens:ScreenToWorld(Vector3(pointer.X, pointer.Y, 10)) - eye
        local point = edit:ToLocal(eye - way * (eye.Y / way.Y))
        local function cell(units) return math.max(0, math.min(EDIT_SIDE - 2, math.floor(units))) end
        local x, z = cell(point.X), cell(point.Z)
        local valid, invalid = {}, {}
        for corner = 0, 3 do
            local id = cells:GetGridIdByCoord(x + corner // 2, z + corner % 2)
            if TAKEN[id] then invalid[id] = true else valid[id] = true end
        end
        token.LocalPosition = Vector3(x + 0.5, 0, z + 0.5)
        cells:UpdateEditCell(false, valid, invalid)
        trail:UpdateUV({ cells:GetGridIdByCoord(x, 0) }, { VALID })
        ZVUINew.SetCityTokenDragLineStrongType(edit, "line", next(invalid) == nil)
    end
    input.onDragEnd = function() ZVUINew.SetCityTokenDragLineBreath(edit, "line") end
end

-- Frees a disc in the sand's middle.
function yard.sweep_sand(seconds)
    local xs, ys = {}, {}
    for x = 0, SAND_SIDE - 1 do
        for y = 0, SAND_SIDE - 1 do
            if (x - 7.5) ^ 2 + (y - 7.5) ^ 2 < 36 then
                table.insert(xs, x)
                table.insert(ys, y)
            end
        end
    end
    ZVUINew.CitySandUnlockByPosList(xs, ys, root, "sand/body", 0, seconds)
end

-- Draws the way from the house's door to its last room, and sets `corners` to the number of its points.
function yard.lead_through_house()
    BuildingPathFinding.StartPath(7, Vector3(2, 0, 11), Vector3(8, 0, 16), function(route)
        local points = {}
        local line = component(root:Find("house/route"), "RTSBattlePath")
        for i = 0, route.Count - 1 do points[i + 1] = route[i] end
        line:SetStartEndPointVisible(true)
        line:SetWayPoint(points)
        yard.corners = #points
    end)
end

-- Shows the flat city, lets five walkers out, and sets its sprite figure wandering.
function yard.show_flat_city()
    ZVUINew.SetActiveSelf(false, root)
    MainCityManager.Show(false)
    send("MainCityPeople", "action_scene_info", { scene_id = 1, people_num = 5, build_pos_list = { 101, 102, 103 } })
end

function yard.wander(figure)
    component(figure.Parent, "NpcMgr"):AddListener()
    send_grid("MainCityNpc", 8, function() return false end)
    send("MainCityNpc", "action_add_random_npc", {
        ori_id = 303, speed = 1, ignore_diagonal = 0, standby_interval = 0.5,
    }, { trans = figure })
end

function yard.return_from_flat_city()
    send("MainCityPeople", "main_city_uninit", {})
    ZVUINew.SetActiveSelf(true, root)
end

-- The town goes for good, because its manager would answer the same messages.
function yard.start()
    require("city").hide()
    require("city").stop()
    require("shared.windows").close(require "top_bar")
    MainCityManager.Init()
    ResMgr.LoadPrefab("ui/yard/yard", function(_, loaded) root = loaded end, nil, SceneObject("yard_scene"))
    ZVUINew.SetLayer(LAYER, root)
    local lens = component(root:Find("camera"), "Camera")
    local base = URPBaseCamera.GetInstance():GetCamera()
    lens.CullingMask = 1 << LAYER
    base.CullingMask = 0
    URPBaseCamera.AddOverlayCamera(lens)
    start_edit_grid(lens, component(lens, "SceneCamera"))
    component(root:Find("walk/route"), "RTSBattlePath"):SetStartEndPointVisible(true)
    yard.root = root
end

package.loaded.yard = yard
