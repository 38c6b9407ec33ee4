-- Hands the messages that compiled code sends to scripts to their listeners.
local failure = require "shared.failure"

local messages = {}

local listeners = {}

local function deliver(key, text)
    for _, listener in ipairs(listeners[key] or {}) do failure.isolate(failure.action(listener), text) end
end

-- The key has the form "plugin:action". The listener gets the message's text.
function messages.listen(key, listener)
    if next(listeners) == nil then ZVUtil.SetBroadcastMsgToLuaCbk(deliver) end
    listeners[key] = listeners[key] or {}
    table.insert(listeners[key], listener)
end

return messages
