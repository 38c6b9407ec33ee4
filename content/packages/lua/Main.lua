-- The start script. The client calls Main when the scripts are loaded, MainInit to log in, OnApplicationPause when its window is minimised
-- or restored, and UnInitGame before a reload.
local device_level = require "start.device_level"
local diagnostics = require "start.diagnostics"
local game = require "game"
local login = require "start.login"
local notice = require "shared.notice"
local services = require "start.services"

function Main()
    device_level.apply()
end

function MainInit()
    diagnostics.start()
    services.start()
    login.run(diagnostics.guarded(function()
        game.start(function()
            ZVUtil.UpdateIsFinishedLogin()          -- the loading window waits for this
            diagnostics.game_started()
            ZVUINew.LoadMainSceneFinish()
            ZVUINew.LoadingOver()
        end)
    end))
end

function OnApplicationPause(is_minimised)
    notice.wait(is_minimised)
end

function UnInitGame()
    login.stop()
    game.stop()
    diagnostics.stop()
end
