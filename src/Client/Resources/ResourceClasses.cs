using Engine.Lua;

namespace Client.Resources;

/// What scripts see of downloaded assets.
[LuaClasses(typeof(AssetUpdateManager), typeof(AssetType), typeof(Load))]
static partial class ResourceClasses;
