using Engine.Lua;

namespace Client.Diagnostics;

/// <summary>What scripts see of logs and reports.</summary>
[LuaClasses(typeof(LogUtil), typeof(LogManager), typeof(CB_LOG_TYPE), typeof(Log4NetManager), typeof(CrashReportAgentManager))]
static partial class DiagnosticsClasses;
