-- Plays every motion and curve side by side, flies a coin to a counter, and finds the emoji of a text.
local T, C = ZVTweenExtend, cctween
local SECONDS, LANE_WIDTH = 1.2, 82
local UP = Vector3(0, 192, 0)
local BLUE, GREEN = Color(0.24, 0.49, 0.85, 1), Color(0.27, 0.69, 0.48, 1)
local TEXT = "Hello 😀 from 👨‍👩‍👦 at the 🏰, gate #️⃣"

local lane_count = 0

local function add_lane(name, color)
    local lane = Backdrop:Find("motions/lane").SceneObject:Copy(Backdrop:Find("motions"))
    lane.Active = true
    lane.Transform.AnchoredPosition = Vector2((lane_count - 7) * LANE_WIDTH, 0)
    lane_count = lane_count + 1
    ZVUIUtils.SetLabel(lane.Transform, name)
    local square = lane.Transform:Find("square").SceneObject
    square:Get("Image").Color = color
    return square
end

-- The newer family: one move for each curve.
for _, curve in ipairs({ "None", "Sin", "Quadratic", "Quart", "Expo", "Back" }) do
    local function move(way)
        return T.Move.Create(SECONDS, way, T.PosType.Local):Smoothness(T.SmoothType[curve])
    end
    T.Tween.Run(add_lane(curve, BLUE), T.Repeat.Create(T.Sequence.Create(move(UP), move(-UP)), 0))
end

local bar = add_lane("Progress", BLUE).Transform
bar.Pivot = Vector2(0.5, 0)
bar.AnchoredPosition = Vector2(0, -112)
T.Tween.Run(bar.SceneObject, T.Repeat.Create(T.Progress.Create(2 * SECONDS, 0, 224, function(height)
    bar.SizeDelta = Vector2(32, height)
end), 0))

-- The older family. Each entry makes the way there for 1, and the way back for -1.
local LOCAL = C.PosType["local"]
local OLDER = {
    { "Quarters", function(sign) return C.Move(SECONDS, UP * sign, LOCAL):Smoothness(C.SmoothType.Quarters) end },
    { "Back out", function(sign) return C.Move(SECONDS, UP * sign, LOCAL):Smoothness(C.SmoothType.Back) end },
    { "Jump", function() return C.Jump(SECONDS, Vector3.Zero, 160, 1, LOCAL) end },
    { "Bezier", function(sign)
        return C.Bezier(SECONDS, C.ccBezierConfig(UP * sign, Vector3(56, 0, 0), UP * sign - Vector3(56, 0, 0)))
    end },
    { "Rotate", function(sign) return C.Rotate(SECONDS, Vector3(0, 0, 200 * sign)) end },
    { "Scale", function(sign) return C.Scale(SECONDS, Vector3.One * (1 + 0.6 * sign)) end },
    { "Alpha", function(sign) return C.Alpha2D(SECONDS, 0.6 + 0.4 * sign, 0.6 - 0.4 * sign, false) end },
    { "Spawn", function(sign) return C.Spawn(C.Move(SECONDS, UP * sign, LOCAL), C.Rotate(SECONDS, Vector3(0, 0, 360))) end },
}
for _, entry in ipairs(OLDER) do
    local name, make = table.unpack(entry)
    C.Tween.Run(add_lane(name, GREEN), C.Repeat(C.Sequence(make(1), C.Delay(0.2), make(-1)), 0))
end

local coin = Backdrop:Find("reward/coin")
local counter = Backdrop:Find("reward/counter").SceneObject
local flight = coin.SceneObject:Add("ZVCurveMove")
local start = coin.LocalPosition

local function reward()
    coin.LocalPosition = start
    ZVUIUtils.SetLabel(counter.Transform, "0")
    local from = coin.Position
    local to = counter.Transform:ToWorld(Vector3(-112, 0, 0))
    flight:Begin({ from, from + Vector3(300, 0, 0), to }, 1, function()
        counter:Add("ZVTweenLabel"):TweenNum(counter, 0, 5000000, 1.15, 1.2)
    end)
end

ResMgr.InitAtlas()
T.Tween.Run(coin.SceneObject, T.Repeat.Create(T.Sequence.Create(T.CallFunc.create(0.1, reward), T.CallFunc.create(4, nil)), 0))

-- Frames each emoji of the line, and names it. Indexes count UTF-16 units.
local card = Backdrop:Find("emoji")
local line = card:Find("line").SceneObject:Get("ZVUIImgText")
local names = {}
local found = Emoji:SearchFrame(TEXT, 0)
while found do
    local characters = 0
    for at, code in utf8.codes(TEXT) do
        if characters == found.index + found.len then
            line.Content = TEXT:sub(1, at - 1)
            break
        end
        characters = characters + (code > 0xffff and 2 or 1)
        line.Content = TEXT
    end
    local frame = card:Find("frame").SceneObject:Copy(card)
    frame.Active = true
    frame.Transform.SiblingIndex = line.Transform.SiblingIndex
    frame.Transform.AnchoredPosition = Vector2(line.RectTransform.Rect.XMin + line.PreferredWidth - 13.5, 51)

    names[#names + 1] = string.format("At %d, %d long:  %s", found.index, found.len, found.frame.name)
    print(names[#names])
    found = Emoji:SearchFrame(TEXT, found.index + found.len)
end
line.Content = TEXT
ZVUIUtils.SetLabel(card:Find("text"), table.concat(names, "\n"))
