using Engine.Lua;

namespace Client.Common.Timing;

/// What scripts see of the server's clock.
[LuaClasses(typeof(TimerManager), typeof(TimerInfo))]
static partial class TimingClasses;
