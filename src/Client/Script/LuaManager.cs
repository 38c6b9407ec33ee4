using Client.App;
using Engine;
using Engine.Frames;
using Engine.Lua;
using Engine.Lua.Modules;
using Engine.Objects;

namespace Client.Script;

/// <summary>
/// The environment that the game's scripts run in. Adding it to an object starts them: when the call returns, the modules
/// "MockLua" and "Main" have run. From then on it calls them each frame. Everybody else reaches scripts through the host that
/// was created last; there can be two, for the game and for a battle.
/// </summary>
sealed class LuaManager : Behaviour
{
    static WeakReference<LuaEnv>? s_dropped;
    static Func<string>? DebugTraceback;

    /// <summary>That of the run before the last reload, until loading is over.</summary>
    static LuaEnv? cachedLastEnv;

    LuaEnv? luaEnv;
    Action<float, float>? update;
    Action? lateUpdate;
    Action<float>? fixedUpdate;
    Action<bool>? applicationPause;

    /// <summary>The host created last, also after it is gone.</summary>
    public static LuaManager? Instance { get; private set; }

    /// <summary>Whether ReleaseCachedLuaEnv closes the old environment and reports the script functions that C# still holds.</summary>
    public static bool LuaNeedDispose;

    /// <summary>Logs each script function that C# lets go of.</summary>
    public static bool debugDelegateBridgeRelease;

    /// <summary>Frees each frame what C# has let go of; else that happens whenever C# takes hold of something new.</summary>
    public static bool OpenLuaEnvTick;

    /// <summary>The platform's folder among the downloaded assets.</summary>
    public static string osDir = "Android";

    // ---- what everybody else asks for

    /// <summary>None also when a reload closed it under a host that lives on.</summary>
    public static LuaEnv? GameLua => Instance != null && Instance.luaEnv is { IsOpen: true } env ? env : null;

    /// <summary>"Name" is a global, "table.name" a field of one; what stands behind a second dot doesn't count. Dispose of it after use.</summary>
    public static LuaFunction? GetLuaFunction(string name)
    {
        if (name.Split('.') is not [var first, var second, ..]) return GetGlobal(name) as LuaFunction;
        using var table = GetLuaTable(first);
        if (table != null) return table.Get<object>(second) as LuaFunction;
        Log.Error("lua", $"There is no script function '{name}': '{first}' isn't a table");
        return null;
    }

    public static LuaTable? GetLuaTable(string name) => GetGlobal(name) as LuaTable;

    static object? GetGlobal(string name)
    {
        if (GameLua is not { } env) return null;
        using var globals = env.Globals;
        return globals.Get<object>(name);
    }

    /// <summary>Where scripts are right now, for crash reports.</summary>
    public static string? GetDebugTraceback() => DebugTraceback?.Invoke();

    /// <summary>In KB, as Lua's collector counts it.</summary>
    public static int GetLuaMem() => (int)(GameLua?.Collector.Memory ?? 0);

    public static void SetLuaNeedDispose(bool dispose) => LuaNeedDispose = dispose;

    public static void SetDebugBridgeRelease(bool log)
    {
        debugDelegateBridgeRelease = log;
        if (GameLua is { } env) env.LogReleases = log;
    }

    // ---- start

    protected override void Awake()
    {
        Instance = this;
        Init();
    }

    void Init()
    {
        InitLoader();
        luaEnv = new LuaEnv { LogReleases = debugDelegateBridgeRelease };
        Classes.AddAll(luaEnv);
        RapidJson.AddTo(luaEnv);
        Lpeg.AddTo(luaEnv);
        Pb.AddTo(luaEnv);
        Ffi.AddTo(luaEnv);
        luaEnv.AddFinder(LuaResourceLoader.Instance.ReadFile);
        OnLoadFinished();
    }

    void InitLoader()
    {
        AddSearchPath(Folders.Content + "/Lua");
        AddSearchPath(Folders.Content + "/Engine.Lua/Lua");
        AddSearchPath($"{Folders.Data}/AssetBundles/{osDir}/Lua");
    }

    public void AddSearchPath(string path) => LuaResourceLoader.Instance.AddSearchPath(ToPackagePath(path), front: false);

    /// <summary>"x\Lua" becomes "x/Lua/?.lua".</summary>
    public string ToPackagePath(string path)
    {
        path = path.Replace('\\', '/');
        return (path == "" || path.EndsWith('/') ? path : path + "/") + "?.lua";
    }

    public void LoadLuaFiles() => OnLoadFinished();

    /// <summary>What each frame calls is looked up once, before "Main" runs.</summary>
    public void OnLoadFinished()
    {
        luaEnv!.Run("require 'MockLua'", "chunk");
        using (var globals = luaEnv.Globals)
        {
            update = globals.Get<Action<float, float>>("Update");
            lateUpdate = globals.Get<Action>("LateUpdate");
            fixedUpdate = globals.Get<Action<float>>("FixedUpdate");
        }
        (string Name, Delegate? Function)[] steps = [("Update", update), ("LateUpdate", lateUpdate), ("FixedUpdate", fixedUpdate)];
        var missing = string.Join(", ", steps.Where(s => s.Function == null).Select(s => s.Name));
        if (missing != "") Log.Warning("lua", $"'MockLua' defines no {missing}: scripts do without these calls");
        DebugTraceback = GetLuaFunction("debug.traceback")?.As<Func<string>>();
        StartMain();
    }

    public void StartMain()
    {
        luaEnv!.Run("require 'Main'", "chunk");
        using var globals = luaEnv.Globals;
        applicationPause = globals.Get<Action<bool>>("OnApplicationPause");
        CallMain();
    }

    public void CallMain()
    {
        if (TryCall("Main")) return;
        using var globals = luaEnv!.Globals;
        using var package = globals.Get<LuaTable>("package")!;
        using var loaded = package.Get<LuaTable>("loaded")!;
        Log.Error("lua", $"No script module defines the function 'Main', so the game doesn't start. Loaded are: {string.Join(", ", loaded.ToPairs<string, object>().Select(m => m.Key).Order())}");
    }

    /// <summary>False if there is no such function.</summary>
    bool TryCall(string name)
    {
        using var globals = luaEnv!.Globals;
        using var function = globals.Get<LuaFunction>(name);
        function?.Call();
        return function != null;
    }

    // ---- frames

    protected override void Step()
    {
        LuaEnv.CloseDropped();
        update?.Invoke((float)Clock.Delta, (float)Clock.UnscaledDelta);
        if (OpenLuaEnvTick) luaEnv?.Tick();
    }

    protected override void LateStep()
    {
        lateUpdate?.Invoke();
        if (luaEnv is { IsOpen: true }) luaEnv.Collector.Step();
    }

    protected override void FixedStep() => fixedUpdate?.Invoke((float)Clock.Delta);

    protected override void OnPause(bool paused) => applicationPause?.Invoke(paused);

    // ---- end; a reload calls UnInit, a frame later LuaDispose, and ReleaseCachedLuaEnv when the next run has loaded

    /// <summary>Lets the scripts clean up. Frames go on calling them.</summary>
    public void UnInit()
    {
        if (luaEnv != null) TryCall("UnInitGame");
        DebugTraceback = null;
    }

    public void LuaDispose()
    {
        if (cachedLastEnv != GameLua) ReleaseCachedLuaEnv();        // the run before that, if this one never came to its end of loading
        cachedLastEnv = GameLua;
    }

    public static void ReleaseCachedLuaEnv()
    {
        // One that is only dropped closes when nobody refers to it any more, at the latest at the next reload.
        if (s_dropped != null && s_dropped.TryGetTarget(out var dropped)) dropped.Dispose();
        s_dropped = null;
        if (LuaNeedDispose) cachedLastEnv?.Dispose(ModelReload.LuaReleaseInfo);
        else if (cachedLastEnv != null) s_dropped = new WeakReference<LuaEnv>(cachedLastEnv);
        cachedLastEnv = null;
    }

    protected override void OnQuit() => Destroy();

    /// <summary>Not the component, which DestroyNow destroys: only forgets whom a pause calls.</summary>
    public new void Destroy()
    {
        LuaFunction.Of(applicationPause)?.Dispose();
        applicationPause = null;
    }
}
