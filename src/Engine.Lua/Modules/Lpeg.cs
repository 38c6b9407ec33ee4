namespace Engine.Lua.Modules;

/// <summary>The pattern matching module "lpeg". It is implemented in lpeg.lua.</summary>
public static unsafe class Lpeg
{
    public static void AddTo(LuaEnv env) => Module.Offer(env, "lpeg", null);
}
