-- Runs first. It must define the functions that C# calls each frame.
frames = 0
steps = 0

function Update(delta, unscaled)
    frames = frames + 1
    if fails then
        fails = false
        error("The script fails on purpose")
    end
end

function LateUpdate() end

function FixedUpdate(delta) steps = steps + 1 end
