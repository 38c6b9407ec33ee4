namespace Engine.Lua.Modules;

/// <summary>The module "lpeg", patterns that match texts; lpeg.lua tells how they work.</summary>
public static unsafe class Lpeg
{
    public static void AddTo(LuaEnv env) => Module.Offer(env, "lpeg", null);
}
