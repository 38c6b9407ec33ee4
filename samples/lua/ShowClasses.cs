using Engine.Lua;

namespace Samples;

/// <summary>What the scene's script sees of it.</summary>
[LuaClasses(typeof(LuaShow))]
static partial class ShowClasses;
