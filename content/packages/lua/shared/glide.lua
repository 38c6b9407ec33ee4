-- How the ground follows a drag, and glides on after it: equally far at every frame rate.
local glide = {}

local SMOOTHING, FRICTION = 30, 5           -- for each second

-- The new speed during a drag, which has led this way since the last frame.
function glide.follow(speed, way, seconds)
    return Vector3.Lerp(speed, way / seconds, 1 - math.exp(-SMOOTHING * seconds))
end

-- After the drag: the way to go in this frame, and the speed at its end. It slows down within the frame, too.
function glide.run_out(speed, seconds)
    local kept = math.exp(-FRICTION * seconds)
    return speed * ((1 - kept) / FRICTION), speed * kept
end

return glide
