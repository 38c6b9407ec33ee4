using Client.Common;
using Engine.Lua;

namespace Client.Tools.TestScenes.Server;

[LuaClasses(typeof(ServerShow), Only = "Exchange When OpenSlowEndPoint Finish")]
[LuaClasses(typeof(TableShow))]
static partial class ServerShowClasses;
