namespace Client.Script;

/// <summary>The scripts' own environment.</summary>
static partial class ZVUtil
{
    /// <summary>Runs a module, each time that it is called.</summary>
    public static void DoFile(string module)
    {
        var text = LuaResourceLoader.Instance.ReadFileNoGC(ref module, out var length) ?? throw new FileNotFoundException($"There is no script module '{module}'");
        LuaManager.GameLua?.Run(text.AsSpan(0, (int)length), module);
    }

    /// <summary>How long Lua's collector waits between its rounds, in percent of what was in use after the last one.</summary>
    public static void SetLuaGCPause(int pause)
    {
        if (LuaManager.GameLua is { } env) env.Collector.Pause = pause;
    }

    /// <summary>How much the collector does for what scripts allocate, in percent.</summary>
    public static void SetLuaGCStepMul(int multiplier)
    {
        if (LuaManager.GameLua is { } env) env.Collector.StepMultiplier = multiplier;
    }

    public static bool IsLuaInjectionEnable() => false;
}
