-- Switches on the reports and statistics that go to the game's operators.
local json, tables = require "rapidjson", require "tables"

local diagnostics = {}

local function report(problem)
    local text = debug.traceback(tostring(problem), 2)
    CrashReportAgentManager.ReportException(CrashReportAgentManager.GetLuaException(text), "script error")
    return text
end

-- Wraps a function, so that an error in it becomes a crash report. The error is raised again, for the client's log.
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

function diagnostics.stop()
    Log4NetManager.UnInit()
end

return diagnostics
