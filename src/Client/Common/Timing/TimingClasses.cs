using Engine.Lua;

namespace Client.Common.Timing;

/// <summary>What scripts see of the server's clock.</summary>
[LuaClasses(typeof(TimerManager), typeof(TimerInfo))]
static partial class TimingClasses;
