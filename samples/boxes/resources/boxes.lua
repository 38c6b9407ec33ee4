-- Opens the error box in its four forms, then the privacy notice, then the loading window. Each opens when the one before has closed.
local boxes = {
    { content = "The raiders have cut the ferry rope.\nThe town can't be reached just now." },
    { err_title = "Leave the battle?", content = "Your heroes keep what they have won.", button_num = 2,
        left_btn_lb = "Stay", right_btn_lb = "Leave", left_callback = "boxes:stay", right_callback = "boxes:leave" },
    { content = "This box has no button, only the cross.", button_num = 0, has_close_btn = true },
    { err_title = "One more thing", content = "The privacy notice is next.", center_btn_lb = "Show it" },
}

local function send(key, fields)
    local param = Hashtable()
    for name, value in pairs(fields) do param[name] = value end
    MsgManager.Broadcast(key, param)
end

local function show_next()
    local box = table.remove(boxes, 1)
    if box then return send("Error:action_open", box) end
    send("PrivacyAsk:action_open", { m_ok_callback = function() print("You have agreed") end })
end

MsgManager.AddListener("boxes:stay", function() print("You stay") end)
MsgManager.AddListener("boxes:leave", function() print("You leave") end)
MsgManager.AddListener("Error_uiwindow:action_close:end", show_next)
MsgManager.AddListener("PrivacyAsk_uiwindow:action_close:end", function() MsgManager.Broadcast("boxes:load") end)
show_next()
