-- A line of text that shows for a moment above all screens.
local frames = require "shared.frames"
local windows = require "shared.windows"

local notice = { name = "Notice", layer = "Notice" }

local SECONDS = 2.5

local text, timer

function notice.open()
    ZVUINew.SetTextOneStr(text, notice.root, "frame/label")
    if timer then timer:Kill() end
    timer = frames.after(SECONDS, function() windows.close(notice) end)
end

function notice.show(new_text)
    text = new_text
    if notice.root then notice.open() else windows.open(notice) end
end

return notice
