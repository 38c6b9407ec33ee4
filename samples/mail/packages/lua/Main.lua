-- Starts the game's own scripts without the loading window, and opens the mailbox.
local game = require "game"

function Main()
    require("device_level").apply()
    require("services").start()
    game.start()
    require("requests").send("login_get", {})
    require("windows").open(require "mail")
end

function UnInitGame()
    game.stop()
end
