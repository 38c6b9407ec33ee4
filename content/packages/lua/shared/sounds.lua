-- Short sounds for what happens in the game. The client itself makes those of buttons.
local sounds = {}

-- Plays a sound once. The name is that of a file in the packages' sounds.
function sounds.play(name)
    SoundManager.PlayAsync(name, true, false, 0)
end

return sounds
