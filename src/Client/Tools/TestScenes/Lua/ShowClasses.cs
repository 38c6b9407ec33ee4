using Engine.Lua;

namespace Client.Tools.TestScenes.Lua;

/// <summary>What the scene's script sees of it.</summary>
[LuaClasses(typeof(LuaShow))]
static partial class ShowClasses;
