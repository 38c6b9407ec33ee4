using Engine.Lua;

namespace Client.Common.Timing;

/// <summary>The server clock classes that scripts can use.</summary>
[LuaClasses(typeof(TimerManager), typeof(TimerInfo))]
static partial class TimingClasses;
