using Engine.Lua;

namespace Client.Tools;

/// <summary>What scripts see of the developers' tools.</summary>
[LuaClasses(typeof(DirectoryUtil))]
static partial class ToolClasses;
