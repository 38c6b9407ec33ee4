-- Lets bright things glow in the town, in battles and on the map. Only high-level devices draw that.
local frames, messages = require "shared.frames", require "shared.messages"

local glow = {}

local function switch_on()
    ZVUtil.SetUrpBaseCameraPostProcessingActive(true, URPBaseCamera.GetInstance():GetCamera().Transform)
end

function glow.start()
    switch_on()

    -- In builds that aren't released, a battle's end switches it off right after this notice.
    messages.listen("user:action_open_maincity", function() frames.next(switch_on) end)
end

return glow
