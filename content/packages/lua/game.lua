-- Starts the shared modules and the screens, once the client is logged in. A new screen is one more name in SCREENS.
local requests, tables, texts, top_bar, windows = require "requests", require "tables", require "texts", require "top_bar", require "windows"

local game = {}

local SCREENS = { "mail", "settings" }

local backdrop = { name = "Backdrop", layer = "Main" }

function game.start()
    tables.start()
    texts.start()
    windows.start()
    for _, name in ipairs(SCREENS) do require(name).start() end
    windows.open(backdrop)
    top_bar.start()
    requests.send("player_info", {})
    SoundManager.PlayBGAsync("bgm_town")
end

return game
