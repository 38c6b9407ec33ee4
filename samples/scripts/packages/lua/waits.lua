-- Lets coroutines wait. C# calls CheckCoroutine with a wait's id when the wait has ended.
local waiting = {}

local function go_on(routine, ...)
    local good, result = coroutine.resume(routine, ...)
    if not good then error(debug.traceback(routine, result), 0) end
    if coroutine.status(routine) == "suspended" then waiting[LuaWaitSeconds.AddWaitSeconds(result)] = routine end
end

function CheckCoroutine(number)
    local routine = waiting[number]
    waiting[number] = nil
    go_on(routine)
end

LuaWaitSeconds.Init(LuaManager.GameLua)

return {
    start = function(f, ...) go_on(coroutine.create(f), ...) end,
    seconds = coroutine.yield,
    frame = function() coroutine.yield(0) end,
}
