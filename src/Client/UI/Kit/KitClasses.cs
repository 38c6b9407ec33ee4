using Engine.Lua;

namespace Client.UI.Kit;

/// <summary>What scripts see of the older widgets.</summary>
[LuaClasses(typeof(InputCamera))]
static partial class KitClasses;
