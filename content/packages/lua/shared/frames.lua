-- Calls functions in every frame, late in this one, in the next one, or after some seconds.
local failure = require "shared.failure"

local frames = {}

local steps, late_steps = {}, {}        -- replaced at each change, so that a step may add and remove others
local frame_seconds, frame_unscaled_seconds
local late = {}                         -- what waits for this frame's last moment

-- The step gets the frame's seconds, scaled and unscaled.
function frames.add(step)
    frames.remove(step)
    table.insert(steps, step)
end

-- The same for a step that follows what others move: it comes after all of them.
function frames.add_late(step)
    frames.remove(step)
    table.insert(late_steps, step)
end

local function without(step, list)
    local others = {}
    for _, other in ipairs(list) do
        if other ~= step then table.insert(others, other) end
    end
    return others
end

function frames.remove(step)
    steps = without(step, steps)
    late_steps = without(step, late_steps)
end

-- Calls the function once, after this frame's steps and before its picture. For what follows a message after which the client still cleans
-- up: by then it has, and the player sees no gap.
function frames.late(action)
    table.insert(late, action)
end

-- Calls the function once, in the next frame.
function frames.next(action)
    local function once()
        frames.remove(once)
        failure.action(action)()
    end
    frames.add(once)
end

-- Calls the function once, after some seconds of the game's time, which pass three times as fast in a battle at triple speed. The returned
-- timer's Kill ends the wait.
function frames.after(seconds, action)
    return ZVUINew.TweenTo(0, 1, seconds, 0, nil, action)
end

-- Calls `show` with the numbers on the way from one to the other: with the first one at once, and with the others in the next frames. The
-- client's tween alone would leave what is new at another place, or at its full size, for a frame.
function frames.glide(from, to, seconds, ease, show, done)
    show(from)
    return ZVUINew.TweenTo(from, to, seconds, ease, show, done)
end

-- The client calls this and run_late in every frame; see MockLua.lua.
function frames.run(seconds, unscaled_seconds)
    frame_seconds = seconds
    frame_unscaled_seconds = unscaled_seconds
    for _, step in ipairs(steps) do failure.isolate(step, seconds, unscaled_seconds) end
end

function frames.run_late()
    for _, step in ipairs(late_steps) do failure.isolate(step, frame_seconds, frame_unscaled_seconds) end
    if not late[1] then return end
    local due = late
    late = {}
    for _, action in ipairs(due) do failure.isolate(failure.action(action)) end
end

function frames.stop()
    steps = {}
    late_steps = {}
    late = {}
end

return frames
