using Engine.Lua;

namespace Client.Diagnostics;

/// What scripts see of logs and reports.
[LuaClasses(typeof(LogUtil), typeof(LogManager), typeof(CB_LOG_TYPE), typeof(Log4NetManager), typeof(CrashReportAgentManager))]
static partial class DiagnosticsClasses;
