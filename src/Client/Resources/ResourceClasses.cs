using Client.Resources.Pools;
using Engine.Content;
using Engine.Lua;
using Engine.Objects;

namespace Client.Resources;

/// <summary>What scripts see of downloaded assets and their pools.</summary>
[LuaClasses(typeof(AssetUpdateManager), typeof(AssetType), typeof(Load))]
[LuaClasses(typeof(ResMgr), typeof(ResMgr.SafeLoadParam), typeof(ResMgr.SafeLoadStatus), typeof(POOL_TYPE), typeof(RESOURCE_LEVEL))]
[LuaClasses(typeof(ObjectPoolPro), typeof(ABCreate), typeof(BetterList<SceneObject>))]
[LuaClasses(typeof(AssetBundle), Only = "AssetNames Contains Load LoadLater Unload")]
[LuaClasses(typeof(AssetRequest), typeof(BundleRequest), typeof(TextAsset))]
static partial class ResourceClasses;
