using Engine.Lua;

namespace Client.UI.Kit;

/// <summary>The classes of the older widget set that scripts can use.</summary>
[LuaClasses(typeof(InputCamera))]
static partial class KitClasses;
