-- Starts the game's own scripts without a login of its own, and opens the mailbox.
function Main()
    require("game").start()
    require("windows").open(require "mail")
end
