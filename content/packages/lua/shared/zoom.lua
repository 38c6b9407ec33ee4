-- How far a scene's camera is from the ground. The wheel changes that bit by bit, and two fingers change it at once. Meanwhile, the ground
-- stays under the pointer.
local zoom = {}
zoom.__index = zoom

local SCROLL = 7                    -- an EventTriggerType
local EASE = 12                     -- for each second
local CLOSE_ENOUGH = 0.0005         -- as a share of the distance

-- The camera is a table of three functions: place() puts it at the zoom's distance, shift(way) moves it along the ground, and
-- ground_at(point) answers what lies under a point of the screen.
function zoom.new(camera, distance, nearest, furthest)
    return setmetatable({ camera = camera, distance = distance, goal = distance, nearest = nearest, furthest = furthest }, zoom)
end

local function change(self, distance)
    local camera, point = self.camera, self.point
    local held = point and camera.ground_at(point)
    self.distance = distance
    camera.place()
    if held then camera.shift(held - camera.ground_at(point)) end
end

local function closer(self, distance, share)
    return math.max(self.nearest, math.min(self.furthest, distance * math.exp(-share)))
end

-- From now on, the ground stays in place at this point of the screen; at none for nil.
function zoom:hold(point) self.point = point end

function zoom:ease_to(distance) self.goal = distance end

function zoom:turn_wheel(share) self.goal = closer(self, self.goal, share) end

function zoom:spread_fingers(share)
    self.goal = closer(self, self.distance, share)
    change(self, self.goal)
end

function zoom:step(seconds)
    if self.distance == self.goal then return end
    local distance = self.distance * (self.goal / self.distance) ^ math.min(1, EASE * seconds)
    change(self, math.abs(distance / self.goal - 1) < CLOSE_ENOUGH and self.goal or distance)
end

-- Lets the wheel zoom a scene also over a window of signs, since a zoom brings these under the pointer.
function zoom.pass_wheel(window, gestures)
    if not gestures.TakeOver then return end            -- an older client
    ZVUINew.BindEventTrigger(SCROLL, window):AddListener(function() gestures:TakeOver() end)
end

return zoom
