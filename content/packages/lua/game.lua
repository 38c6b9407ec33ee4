-- Starts the shared modules and the screens, once the client is logged in. A new screen is one more name in SCREENS.
local tables, texts, top_bar, valley, windows = require "tables", require "texts", require "top_bar", require "valley", require "windows"

local game = {}

local SCREENS = { "mail", "settings" }

function game.start()
    tables.start()
    texts.start()
    windows.start()
    for _, name in ipairs(SCREENS) do require(name).start() end
    valley.open()
    top_bar.start()
    SoundManager.PlayBGAsync("bgm_town")
end

-- Removes what a reload would leave standing. The windows go with the UI root.
function game.stop()
    valley.close()
end

return game
