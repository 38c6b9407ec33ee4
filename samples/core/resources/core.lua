-- Lets the window open once. From the second time on, this handler replaces the open action.
local openings = 0

MsgManager.AddListener("Hello_uiwindow:action_open:begin", function(param)
    openings = openings + 1
    if openings > 1 then
        print("The script keeps " .. param.module .. " from opening again")
        return true, true
    end
end)
