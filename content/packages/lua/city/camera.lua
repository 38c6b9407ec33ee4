-- The town's camera. It looks at a point of the ground from a fixed direction. A drag moves that point and glides on; the wheel and two
-- fingers zoom about the pointer. The limits keep the end of the ground out of view.
local glide = require "shared.glide"
local taps = require "shared.taps"
local zooming = require "shared.zoom"

local camera = { LAYER = 20 }           -- the town lies on this layer, and only this camera draws it

local SKY = Color(0.81, 0.9, 0.94, 1)   -- shows between two places
local PITCH, YAW = 40, -24
local NEAREST, FIRST_DISTANCE, FURTHEST = 26, 56, 72
local LEAST, GREATEST = 8, 30           -- the focus, in x and in z
local USUAL_WIDTH = FURTHEST * 16 / 9   -- of the view, as its distance times its shape
local INSET, GREATEST_INSET = 0.12, 6   -- of the focus, for each unit by which a view is wider
local ZOOM_PER_NOTCH, ZOOM_PER_PIXEL = 0.12, 0.003
local APPROACH = 6                                      -- for each second
local SLOWEST, FASTEST = 0.05, 50                       -- of a glide, in units a second

local focus = Vector3(18.6, 0, 19.9)    -- the point that it looks at
local speed = Vector3.Zero              -- of the glide after a drag
local goal                              -- the focus to which it glides by itself
local dragged_from                      -- the focus in the last frame of a drag
local pressed_sign, press_time          -- the sign that was pressed last, and when
local input, zoom

local function clamp(value, least, greatest)
    return math.max(least, math.min(greatest, value))
end

-- A wide view would see beyond the land's end if its focus didn't stay further in. Yet all of the town must come well into view.
local function keep_inside(point)
    local picture = camera.lens.PictureSize
    local inset = clamp(INSET * (zoom.distance * picture.X / picture.Y - USUAL_WIDTH), 0, GREATEST_INSET)
    return Vector3(clamp(point.X, LEAST + inset, GREATEST - inset), 0, clamp(point.Z, LEAST + inset, GREATEST - inset))
end

local function move_to(point)
    focus = keep_inside(point)
    camera.lens.Transform.Position = focus - camera.lens.Transform.Forward * zoom.distance
end

-- The point of the ground under a point of the screen.
local function ground_at(point)
    local eye = camera.lens.Transform.Position
    local way = camera.lens:ScreenToWorld(Vector3(point.X, point.Y, zoom.distance)) - eye
    return eye - way * (eye.Y / way.Y)
end

local function drag(_, delta)
    local now = input.curTouchPosition
    dragged_from = dragged_from or focus
    goal = nil
    move_to(focus + ground_at(now - delta) - ground_at(now))
    zoom:hold(now)
end

local function halt()
    speed = Vector3.Zero
    goal = nil
    dragged_from = nil
end

-- Lets the town also be dragged and zoomed by a sign that takes presses. Which of these are taps is told as for a building.
function camera.drag_by(sign)
    if not input.TakeOver then return end           -- an older client
    local button = ZVUINew.GetComponent("ZVUIEvent", sign)
    button.ignoreClickIfDrag = true
    button.ignoreClickDistance = -1                 -- it never clicks by itself, but only when the camera has heard a tap
    button.onDown = function(object)
        pressed_sign = object
        press_time = ZVUIEvent.GetPressTime()
        input:TakeOver()
    end
end

function camera.zoom_over(window) zooming.pass_wheel(window, input) end

function camera.glide_to(point)
    halt()
    zoom:hold(nil)
    goal = keep_inside(point)
end

function camera.step(seconds)
    if seconds == 0 then return end
    if dragged_from then
        speed = glide.follow(speed, focus - dragged_from, seconds)
        if speed:Length() > FASTEST then speed = Vector3.Normalize(speed) * FASTEST end
    elseif goal then
        move_to(Vector3.Lerp(focus, goal, 1 - math.exp(-APPROACH * seconds)))
        if Vector3.Distance(focus, goal) < SLOWEST then goal = nil end
    elseif speed:Length() > SLOWEST then
        local way
        way, speed = glide.run_out(speed, seconds)
        move_to(focus + way)
    end
    zoom:step(seconds)
    if dragged_from then dragged_from = focus end
end

function camera.enter()
    local base = URPBaseCamera.GetInstance():GetCamera()
    base.CullingMask = base.CullingMask & ~(1 << camera.LAYER)
    base.Background = SKY
    URPBaseCamera.AddOverlayCamera(camera.lens)
end

function camera.leave()
    halt()
    URPBaseCamera.RemoveOverlayCamera(camera.lens)
end

-- tap gets the object that was hit and the point of the ground.
function camera.start(town, tap)
    local object = town:Find("camera").SceneObject
    camera.lens = object:Get("Camera")
    input = object:Get("SceneCamera")
    camera.lens.CullingMask = 1 << camera.LAYER
    input.eventReceiverMask = 1 << camera.LAYER
    object.Transform.Euler = Vector3(PITCH, YAW, 0)
    zoom = zooming.new({
        place = function() move_to(focus) end,
        shift = function(way) move_to(focus + way) end,
        ground_at = ground_at,
    }, FIRST_DISTANCE, NEAREST, FURTHEST)
    move_to(focus)

    local hear_press = taps.listener(input, function(hit)
        if ZVUIEvent.GetPressTime() ~= press_time then tap(hit, ground_at(input.curTouchPosition))
        elseif pressed_sign.ActiveInHierarchy then pressed_sign:Get("ZVUIEvent"):OnClick() end          -- it may have gone meanwhile
    end)
    input.onPress = function(hit, is_down)
        if is_down then halt() else dragged_from = nil end
        hear_press(hit, is_down)
    end
    input.onDrag = drag
    input.onScaleStart = function(_, point)
        halt()
        zoom:hold(point)
    end
    input.onScroll = function(_, notches) zoom:turn_wheel(notches * ZOOM_PER_NOTCH) end
    input.onScale = function(_, pixels) zoom:spread_fingers(pixels * ZOOM_PER_PIXEL) end
end

return camera
