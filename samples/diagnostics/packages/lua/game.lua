-- Takes the place of the game's screens: writes to every channel when the scene asks for it.
local diagnostics = require "start.diagnostics"
local json = require "rapidjson"

local game = {}

local MONITOR_FILE_ENTRIES = 100        -- only a full file is sent

-- Every text holds the password, as a careless script's would.
function WriteRecords(mark, password)
    local text = mark .. " " .. json.encode({ passwd = password })
    ZVUtil.Log("A request: " .. text)
    LogManager.CBLog("other", "immediate " .. text, nil, true, false)
    LogManager.CBLog("other", "buffered " .. text, '{"level":3}', false, false)
    Log4NetManager.CBLog4Net(LOG4Net_CB_TYPE.SDK, "library " .. text, nil, true, false)
    LogUtil.OperateLog(text)
    for _ = 1, MONITOR_FILE_ENTRIES do MonitorLogManager.Instance:Log(MonitorLogType.NetTrack, "all", text) end
end

RaiseError = diagnostics.guarded(function(mark, password)
    error(mark .. " failed on purpose at https://example.org/login?password=" .. password)
end)

function game.start(done)
    done()
end

function game.stop() end

return game
