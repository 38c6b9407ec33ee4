-- The ferry lands in the town, and then the battle begins. Each battle is followed by the next; from the second on, the chief's arrival is
-- skipped.
local battle = require "battle"
local camera = require "city.camera"
local cutscenes = require "cutscenes"

local CROSSING = 2                      -- the cutscene's id
local LANDING = Vector3(26.8, 0, 8.4)
local HEADING = -108

local function fight()
    battle.start({ stage = 14 }, fight)
end

return function()
    camera.glide_to(LANDING)
    cutscenes.play(CROSSING, LANDING, HEADING, fight)
end
