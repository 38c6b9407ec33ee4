using Engine.Lua;

namespace Client.Tools.TestScenes.Lua;

/// What the scene's script sees of it.
[LuaClasses(typeof(LuaShow))]
static partial class ShowClasses;
