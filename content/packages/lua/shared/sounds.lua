-- Short sounds.
local sounds = {}

local USUAL_CLICK = "click_common"

local clicks = {}           -- which sound the buttons with each `clickSound` make

-- Plays a sound once. The name is that of its bundle in packages/music/music.
function sounds.play(name)
    SoundManager.PlayAsync(name, true, false, 0)
end

local function find_click(name)
    if ResMgr.HasAssetKey("music", ("music%%%s.assetbundle"):format(name:lower())) then return name end
    print(("There is no sound %s, so the buttons with this clickSound make the usual one."):format(name))
    return USUAL_CLICK
end

-- Plays the sound that a button's template names as its `clickSound`. In a window from XML, that is the name of the button's style unless
-- the file says otherwise, so there may be no such sound.
function sounds.click(name)
    if name == "" then return end
    clicks[name] = clicks[name] or find_click(name)
    sounds.play(clicks[name])
end

return sounds
