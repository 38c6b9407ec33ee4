-- Short sounds. A button's own is its template's `clickSound`.
local sounds = {}

-- Plays a sound once. The name is that of its bundle in packages/music/music.
function sounds.play(name)
    SoundManager.PlayAsync(name, true, false, 0)
end

return sounds
