using Client.Diagnostics.Overlays;
using Engine.Lua;

namespace Client.Diagnostics;

/// <summary>The logging and reporting classes that scripts can use.</summary>
[LuaClasses(typeof(LogUtil), typeof(LogManager), typeof(CB_LOG_TYPE), typeof(Log4NetManager), typeof(CrashReportAgentManager), typeof(ProfilerPanel), typeof(ShowFPS))]
static partial class DiagnosticsClasses;
