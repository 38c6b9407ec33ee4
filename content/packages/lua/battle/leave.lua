-- Asks whether the player wants to give up. The battle is paused meanwhile.
local windows = require "shared.windows"

local leave = { name = "BattleLeave", layer = "Dialog" }

function leave.close()
    ZVUtil.BroadcastMsgToCsharp("RIZIridAved:action_close_leave_attention", "")
end

function leave.btn_stay()
    windows.close(leave)
end

function leave.btn_give_up()
    ZVUtil.BroadcastMsgToCsharp("RIZIridAved:action_give_up", "")
end

return leave
