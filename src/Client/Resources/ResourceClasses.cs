using Engine.Lua;

namespace Client.Resources;

/// <summary>What scripts see of downloaded assets.</summary>
[LuaClasses(typeof(AssetUpdateManager), typeof(AssetType), typeof(Load))]
static partial class ResourceClasses;
