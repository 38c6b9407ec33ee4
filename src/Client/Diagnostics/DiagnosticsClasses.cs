using Client.Diagnostics.Crashes;
using Client.Diagnostics.Overlays;
using Client.Diagnostics.Reports;
using Client.Diagnostics.Statistics;
using Engine;
using Engine.Lua;

namespace Client.Diagnostics;

/// <summary>The logging and reporting classes that scripts can use.</summary>
[LuaClasses(
    typeof(LogUtil), typeof(LogManager), typeof(CB_LOG_TYPE), typeof(LOG_TYPE), typeof(SDK_LOG_PROCESS), typeof(SDK_LOG_SUCCESS),
    typeof(SDK_LOG_LOADING_STEP),
    typeof(Log4NetManager), typeof(LOG4Net_CB_TYPE), typeof(LogKind), typeof(StringComparison), typeof(CrashReportAgentManager),
    typeof(CrashReportManager),
    typeof(MonitorLogManager), typeof(MonitorLogType), typeof(ProfileMgr), typeof(ProfilerPanel), typeof(ShowFPS))]
[LuaClasses(typeof(Exception), Only = "Message StackTrace")]
static partial class DiagnosticsClasses;
