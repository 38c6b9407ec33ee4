-- Starts the game's own scripts without the loading window, and opens the mailbox.
local game = require "game"

function Main()
    require("start.device_level").apply()
    require("start.services").start()
    game.start()
    require("shared.requests").send("login_get", {})
    require("shared.windows").open(require "mail")
end

function UnInitGame()
    game.stop()
end
