-- The town's camera. It looks at a point of the ground from a fixed direction, which drags and glides move. The limits keep the end of the
-- ground out of view.
local camera_rig = require "shared.camera_rig"

local camera = { LAYER = 20 }           -- the town lies on this layer, and only this camera draws it

local SKY = Color(0.81, 0.9, 0.94, 1)   -- shows between two places
local PITCH, YAW = 40, -24
local NEAREST, FIRST_DISTANCE, FURTHEST = 26, 56, 72
local LEAST, GREATEST = 8, 30           -- the focus, in x and in z
local USUAL_WIDTH = FURTHEST * 16 / 9   -- of the view, as its distance times its shape
local INSET, GREATEST_INSET = 0.12, 6   -- of the focus, for each unit by which a view is wider
local ZOOM_PER_NOTCH, ZOOM_PER_PIXEL = 0.12, 0.003
local SLOWEST = 0.001                   -- of a glide, for each second, as a share of the distance
local FASTEST = 50                      -- of a glide after a drag, in units a second
local APPROACH = 6                      -- the friction of a glide to a place

local focus = Vector3(18.6, 0, 19.9)    -- the point that it looks at
local input, rig

local function clamp(value, least, greatest)
    return math.max(least, math.min(greatest, value))
end

-- A wide view would see beyond the land's end if its focus didn't stay further in. Yet all of the town must come well into view.
local function keep_inside(point)
    local picture = camera.lens.PictureSize
    local inset = clamp(INSET * (rig.distance * picture.X / picture.Y - USUAL_WIDTH), 0, GREATEST_INSET)
    return Vector3(clamp(point.X, LEAST + inset, GREATEST - inset), 0, clamp(point.Z, LEAST + inset, GREATEST - inset))
end

local function move_to(point)
    local before = focus
    focus = keep_inside(point)
    camera.lens.Transform.Position = focus - camera.lens.Transform.Forward * rig.distance
    return focus - before
end

-- The point of the ground under a point of the screen.
local function ground_at(point)
    local eye = camera.lens.Transform.Position
    local way = camera.lens:ScreenToWorld(Vector3(point.X, point.Y, rig.distance)) - eye
    return eye - way * (eye.Y / way.Y)
end

-- Lets the town also be dragged and zoomed by a sign that takes presses. Which of these are taps is told as for a building.
function camera.drag_by(sign)
    if not input.TakePointer then return end        -- an older client
    local button = ZVUINew.GetComponent("ZVUIEvent", sign)
    button.ignoreClickIfDrag = true
    button.ignoreClickDistance = -1                 -- it never clicks by itself, but only when the camera has heard a tap
    button.onDown = function() input:TakePointer() end
end

function camera.zoom_over(window) rig:zoom_over(window) end

function camera.glide_to(point) rig:glide(keep_inside(point) - focus, APPROACH) end

function camera.step(seconds) rig:step(seconds) end

function camera.enter()
    local base = URPBaseCamera.GetInstance():GetCamera()
    base.CullingMask = base.CullingMask & ~(1 << camera.LAYER)
    base.Background = SKY
    URPBaseCamera.AddOverlayCamera(camera.lens)
end

function camera.leave()
    rig:halt()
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
    rig = camera_rig.new({
        gestures = input,
        distance = FIRST_DISTANCE, nearest = NEAREST, furthest = FURTHEST,
        per_notch = ZOOM_PER_NOTCH, per_pixel = ZOOM_PER_PIXEL,
        slowest = SLOWEST, fastest = FASTEST,
        place = function() move_to(focus) end,
        shift = function(way) return move_to(focus + way) end,
        ground_at = ground_at,
        tap = function(hit)
            local sign = hit:Get("ZVUIEvent")
            if not sign then tap(hit, ground_at(input.curTouchPosition))
            elseif hit.ActiveInHierarchy then sign:OnClick() end            -- it may have gone meanwhile
        end,
    })
    move_to(focus)
end

return camera
