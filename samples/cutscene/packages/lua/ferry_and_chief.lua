-- The ferry lands in the town, and then the battle begins. Each battle is followed by the next; from the second on, the chief's arrival is skipped.
local battle, city, cutscenes = require "battle", require "city", require "cutscenes"

local CROSSING, LANDING, HEADING = 2, Vector3(18.4, 0, 8.2), 78

local function fight()
    battle.start({ stage = 1 }, fight)
end

return function()
    city.look_at("ferry_house")
    cutscenes.play(CROSSING, LANDING, HEADING, fight)
end
