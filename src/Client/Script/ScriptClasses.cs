using System.Text;
using Engine.Lua;

namespace Client.Script;

/// <summary>The service classes that exist for scripts to use.</summary>
[LuaClasses(typeof(ZVUtil), typeof(TimeInfo), typeof(LuaWaitSeconds))]
[LuaClasses(typeof(StringBuilder), Only = "Length Clear")]
[LuaClasses(typeof(LuaManager),
    Only = "Instance GameLua LuaNeedDispose debugDelegateBridgeRelease OpenLuaEnvTick osDir GetLuaFunction GetLuaTable GetDebugTraceback "
        + "SetLuaNeedDispose SetDebugBridgeRelease ReleaseCachedLuaEnv GetLuaMem UnInit LuaDispose Destroy")]
[LuaClasses(typeof(Action), typeof(Action<float, float>), typeof(Action<float>), typeof(Action<int>), typeof(Action<bool>),
    typeof(Func<bool>), typeof(Func<string>))]
static partial class ScriptClasses;
