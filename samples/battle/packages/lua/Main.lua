-- Starts the game's own scripts without the loading window, and goes straight into the first battle.
local battle = require "battle"
local game = require "game"
local messages = require "shared.messages"
local windows = require "shared.windows"

local again = { name = "Again", layer = "Dialog" }
local team              -- nil for the player's own

local function fight()
    battle.start({ stage = 1, team = team }, function(outcome)
        print("The battle was " .. outcome)
        windows.open(again)
    end)
end

again.btn_again = fight

-- The scene's headless run sends these.
messages.listen("sample:fight", fight)
messages.listen("sample:alone", function() team = { 1 } end)

function Main()
    require("start.device_level").apply()
    game.start()
    ZVUtil.UpdateIsFinishedLogin()
    require("shared.requests").send("login_get", {})
end

function UnInitGame()
    game.stop()
end
