-- Taps on a scene. A scene camera's own click must end within a fifth of a second, which a careful player or a slow frame misses.
local taps = {}

local FURTHEST = 10         -- screen pixels

-- Answers a function for the camera's onPress. It calls tap with the pressed object, if the pointer is released where it went down.
function taps.listener(gestures, tap)
    local from
    return function(object, is_down)
        local point = gestures.curTouchPosition
        local is_tap = not is_down and from and not gestures.isZooming and Vector2.Distance(from, point) < FURTHEST
        from = is_down and point or nil
        if is_tap then tap(object) end
    end
end

return taps
