-- The world map's helpers that the sample game doesn't use. Next() changes each of them once more.
local WILD = ZVMapUtil.s_prefab_path .. "PrefabWild/"
local KINDS = { "town", "camp", "home" }

-- The cells of a hive of three by three diamonds, each with its place on the border.
local HIVE = {
    TopLeft = { -1, 1 }, Top = { 0, 2 }, TopRight = { 1, 1 },
    Left = { -2, 0 }, None = { 0, 0 }, Right = { 2, 0 },
    BottomLeft = { -1, -1 }, Bottom = { 0, -2 }, BottomRight = { 1, -1 },
}

local stage
local round = 0

local function part(path, class) return stage:Find(path).SceneObject:Get(class) end

local function rectangle(left, bottom, right, top)
    local xs, ys = {}, {}
    for y = bottom, top do
        for x = left, right do
            table.insert(xs, x)
            table.insert(ys, y)
        end
    end
    return xs, ys
end

function Next()
    round = round % 3 + 1
    local rhombus = part("rhombus", "RhombusGridFog")
    local blocks = part("blocks", "WorldMapFogNew")
    if round == 1 then blocks:Reset() end

    local xs, ys = rectangle(20, 20, 30 + 15 * round, 70)
    rhombus:SetGridXYListVisible(xs, ys, true, true, 20 * 10000 + 45)
    xs, ys = rectangle(10, 12, 20 + 14 * round, 62 - 12 * round)
    blocks:SetGridXYListVisible(xs, ys, true, true)
    part("range", "FogExploreRange"):SetGridXYListVisible(8, rectangle(1, 2, 2 + round, 5))

    for i = 1, 3 do ZVSvrMapUtil.SetPrefab(stage:Find("slots/" .. i), WILD, KINDS[(i + round) % 3 + 1]) end

    local outline = part("outline", "MiniMapViewZoneRenderer")
    local x = 0.5 * (round - 2)
    outline.TopLeft = Vector3(x - 1.1, 0.7, 0)
    outline.TopRight = Vector3(x + 1.1, 0.7, 0)
    outline.BotLeft = Vector3(x - 0.6, -0.7, 0)
    outline.BotRight = Vector3(x + 0.6, -0.7, 0)
    outline.LineWidth = 0.05
    outline:Draw()
end

local camera = URPBaseCamera.GetInstance():GetCamera()
camera.Orthographic = true
camera.Size = 3.75
camera.Background = Color(0.11, 0.17, 0.23, 1)
camera.Transform.Position = Vector3(0, 0, -10)
camera.Transform.Euler = Vector3.Zero

ResMgr.LoadPrefab("ui/fogs/stage", function(_, root)
    stage = root
    ZVMapUtil.InitMapUnder(stage:Find("sprites"))
    ZVSvrMapUtil.InitPrefabRoot(stage:Find("pool"))
    for arrow, place in pairs(HIVE) do
        local cell = stage:Find("hive_cell").SceneObject:Copy(stage:Find("hive"))
        cell.Name = arrow
        cell.Active = true
        cell.Transform.LocalPosition = Vector3(place[1] * 0.6, place[2] * 0.4, 0)
        ZVMapUtil.SetHiveSp(stage, "hive/" .. arrow, EnumWildArrow[arrow])
    end
end, nil, SceneObject("fogs_scene"))
