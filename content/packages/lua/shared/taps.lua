-- Taps on a scene, and the second half of a double click, which must not act on whatever the first half has put in its place.
local frames = require "shared.frames"

local taps = {}

local FURTHEST = 10         -- screen pixels
local TAP_DELAY = 0.4       -- seconds; a button has its own clickDelay
local NEWS_DELAY = 0.6      -- seconds from something new on to a click that can be meant for it; slow double clicks take 0.5

local last_point = Vector2.Zero
local blocked_until = 0
local touch                 -- where the screen is being touched

-- Whether a click at a point of the screen counts. If it does, others at that point don't for some seconds.
function taps.accept(point, seconds)
    local now = ZVUtil.GetRealtimeSinceStartup()
    if now < blocked_until and Vector2.Distance(last_point, point) < FURTHEST then return false end
    last_point = point
    blocked_until = now + seconds
    return true
end

-- Call it when something new comes up, perhaps where the last click was. A click there counts only once the player can have seen it.
function taps.wait()
    blocked_until = ZVUtil.GetRealtimeSinceStartup() + NEWS_DELAY
end

-- Answers a function for a scene camera's onPress. It calls tap with the pressed object, if the pointer is released where it went down.
-- The camera's own click must end within a fifth of a second, which a careful player or a slow frame misses.
function taps.listener(gestures, tap)
    local from
    return function(object, is_down)
        local point = gestures.curTouchPosition
        local is_tap = not is_down and from and not gestures.isZooming and Vector2.Distance(from, point) < FURTHEST
        from = is_down and point or nil
        if is_tap and taps.accept(point, TAP_DELAY) then tap(object) end
    end
end

-- Notes where each click was, also those that no script hears of, on a talk or in a battle. It does so only after the release, so that
-- accept() compares a click with the one before, and not with itself.
local function follow_touch()
    if ZVUIEvent.IsTouchScreen() then
        local point = ZVUIEvent.GetCurrentPosition()
        touch = Vector2(point.X, point.Y)
    elseif touch then
        last_point = touch
        touch = nil
    end
end

function taps.start() frames.add(follow_touch) end

return taps
