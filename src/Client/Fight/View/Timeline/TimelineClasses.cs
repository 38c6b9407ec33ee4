using Engine.Animating.Timelines;
using Engine.Lua;

namespace ZorvGame;

/// <summary>What scripts see of cutscenes.</summary>
[LuaClasses(typeof(TimelineManager), Except = "Init LateUpdate OnReload RegisterListener", Under = "ZorvGame")]
[LuaClasses(typeof(TimelineCsvData), Except = "BindList", Under = "ZorvGame")]
[LuaClasses(typeof(TimelinePlayer), Only = "Time Duration IsPlaying IsPaused Play Pause Resume Stop")]
[LuaClasses(typeof(Func<int, bool>))]
static partial class TimelineClasses;
