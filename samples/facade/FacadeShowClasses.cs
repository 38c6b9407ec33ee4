using Engine.Lua;

namespace Samples;

[LuaClasses(typeof(ShaderProbe))]
static partial class FacadeShowClasses;
