-- Switches on the reports and statistics that go to the game's operators.
local failure = require "shared.failure"
local json = require "rapidjson"
local tables = require "shared.tables"

local diagnostics = {}

local START_FAILED = 10097          -- a built-in text

local is_starting = true

-- Without the box, the loading bar would stand still for good. Its button reloads.
local function show_failed_start(problem)
    is_starting = false
    failure.offer_restart(START_FAILED, problem)
end

local function report(problem)
    local text = debug.traceback(tostring(problem), 2)
    if is_starting then show_failed_start(tostring(problem)) end
    CrashReportAgentManager.ReportException(CrashReportAgentManager.GetLuaException(text), "script error")
    return text
end

-- Wraps a function, so that an error in it becomes a crash report. The error is raised again, for the client's log.
-- Until game_started(), it also ends the start with a box that names it.
function diagnostics.guarded(run)
    return function(...)
        local is_good, text = xpcall(run, report, ...)
        if not is_good then error(text, 0) end
    end
end

-- Must run before the login ends, or the loading time isn't reported.
function diagnostics.start()
    Log4NetManager.Init()
    tables.watch("log_rules", function(rules) Log4NetManager.UpdateLog4NetConf(json.encode(rules)) end)

    local statistics = ProfileMgr.GetInstance()
    statistics:SetDeviceLv(DeviceManager.GetDeviceLevel())
    statistics:OpenStatistic(true)
end

function diagnostics.game_started()
    is_starting = false
end

function diagnostics.stop()
    Log4NetManager.UnInit()
end

return diagnostics
