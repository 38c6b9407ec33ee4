using Engine.Lua;

namespace Samples;

[LuaClasses(typeof(ServerShow), Only = "Exchange When OpenSlowEndPoint Finish UpdateAssets")]
[LuaClasses(typeof(TableShow))]
static partial class ServerShowClasses;
