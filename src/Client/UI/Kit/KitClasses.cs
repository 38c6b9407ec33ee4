using Engine.Lua;

namespace Client.UI.Kit;

/// What scripts see of the older widgets.
[LuaClasses(typeof(InputCamera))]
static partial class KitClasses;
