-- A small game: it answers one message, and tells what it can do.
local json = require "rapidjson"
local waits = require "waits"

local function show(question)
    print("C# asks: " .. question)
    waits.seconds(1)
    print(("After a second of waiting, %d frames and %d fixed steps have run"):format(frames, steps))
    local prices = json.decode(ZVUtil.GetStaticFile("prices.bytes"))
    print("A static file says: bread costs " .. prices.bread)
    fails = true
    waits.seconds(0.1)
    print("After the error, frames go on: " .. tostring(not fails))
    ZVUtil.BroadcastMsgToCsharp("scripts:answer", "It runs on " .. Util.GetPlatform())
end

function Main()
    MsgManager.AddListener("scripts:question", function(param)
        waits.start(show, param.text)
        return true
    end)
end
