-- The start script. The client calls Main when the scripts are loaded, MainInit to log in, and UnInitGame before a reload.
local device_level = require("device_level")
local login = require("login")
local welcome = require("welcome")

function Main()
    device_level.apply()
    ZVUIManager.InitViewLayer({ "Closed", "Main", "Dialog", "Loading" })
end

function MainInit()
    login.run(function(player)
        welcome.open(player)
        ZVUtil.UpdateIsFinishedLogin()          -- the loading window waits for this
        ZVUINew.LoadMainSceneFinish()
        ZVUINew.LoadingOver()
    end)
end

function UnInitGame()
    welcome.close()
end
