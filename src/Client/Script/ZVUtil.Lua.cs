namespace Client.Script;

/// <summary>Control of the Lua environment itself.</summary>
static partial class ZVUtil
{
    /// <summary>Runs a module. Unlike `require`, it runs the module again on every call.</summary>
    public static void DoFile(string module)
    {
        var text = LuaResourceLoader.Instance.ReadFileNoGC(ref module, out var length)
            ?? throw new FileNotFoundException($"There is no script module '{module}'");
        LuaManager.GameLua?.Run(text.AsSpan(0, (int)length), module);
    }

    /// <summary>Sets the Lua garbage collector's pause: the memory growth, in percent, that starts the next cycle.</summary>
    public static void SetLuaGCPause(int pause)
    {
        if (LuaManager.GameLua is { } env) env.Collector.Pause = pause;
    }

    /// <summary>Sets the Lua garbage collector's speed relative to allocation, in percent.</summary>
    public static void SetLuaGCStepMul(int multiplier)
    {
        if (LuaManager.GameLua is { } env) env.Collector.StepMultiplier = multiplier;
    }

    public static bool IsLuaInjectionEnable() => false;
}
