-- Short sounds.
local sounds = {}

local CLICK = "click_common"

-- Plays a sound once. The name is that of its bundle in packages/music/music.
function sounds.play(name)
    SoundManager.PlayAsync(name, true, false, 0)
end

-- Plays a button's sound, which is its template's `clickSound`. For a button from a window's XML that is usually the name of its style. If
-- there is no such sound, the button makes the usual one.
function sounds.click(name)
    if name == "" then return end
    local has_own = ResMgr.HasAssetKey("music", ("music%%%s.assetbundle"):format(name:lower()))
    sounds.play(has_own and name or CLICK)
end

return sounds
