using Engine;
using Engine.Frames;
using Engine.Lua;
using Engine.Lua.Modules;
using Engine.Objects;

namespace Client.Script;

/// <summary>
/// Hosts the game's Lua environment. Adding this component runs the modules "MockLua" and "Main" at once, and from then on it calls the
/// scripts each frame. There can be two hosts, for the game and for a battle; other code uses the one created last.
/// </summary>
sealed class LuaManager : Behaviour
{
    static WeakReference<LuaEnv>? s_dropped;
    static Func<string>? DebugTraceback;

    /// <summary>The environments of all hosts. Those that have closed are taken out when the next one is made.</summary>
    static readonly List<WeakReference<LuaEnv>> s_made = [];

    /// <summary>The environment from before the last reload. It is kept until loading has finished.</summary>
    static LuaEnv? cachedLastEnv;

    LuaEnv? luaEnv;
    Action<float, float>? update;
    Action? lateUpdate;
    Action<float>? fixedUpdate;
    Action<bool>? applicationPause;

    /// <summary>The host that was created last. It stays set after that host is destroyed.</summary>
    public static LuaManager? Instance { get; private set; }

    /// <summary>Whether ReleaseCachedLuaEnv closes the old environment and reports the script functions that C# still holds.</summary>
    public static bool LuaNeedDispose;

    /// <summary>When true, logs each script function that C# releases.</summary>
    public static bool debugDelegateBridgeRelease;

    /// <summary>
    /// When true, Lua references that C# has dropped are freed every frame. Otherwise they are freed when C# takes a new reference.
    /// </summary>
    public static bool OpenLuaEnvTick;

    /// <summary>The platform's folder among the downloaded assets.</summary>
    public static string osDir = "Android";

    /// <summary>Whether the start modules and the function "Main" ran without an error. The engine only logs an error in Awake.</summary>
    public bool HasStarted { get; private set; }

    /// <summary>The error that kept the scripts from starting, if there was one.</summary>
    public string? StartError { get; private set; }

    // ---- access for other code

    /// <summary>The current environment. Null if there is no host, or if a reload has closed the environment.</summary>
    public static LuaEnv? GameLua => Instance != null && Instance.luaEnv is { IsOpen: true } env ? env : null;

    /// <summary>
    /// Finds a script function: "name" is a global, "table.name" a field of a global table. Anything after a second dot is
    /// ignored. Dispose of the result after use.
    /// </summary>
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

    /// <summary>The current Lua stack trace, for crash reports.</summary>
    public static string? GetDebugTraceback() => DebugTraceback?.Invoke();

    /// <summary>Lua's memory use in KB, as its garbage collector counts it.</summary>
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
        try
        {
            Init();
        }
        catch (LuaException e)
        {
            StartError = e.Message;
            throw;
        }
    }

    void Init()
    {
        InitLoader();
        luaEnv = new LuaEnv { LogReleases = debugDelegateBridgeRelease };
        s_made.RemoveAll(static made => !made.TryGetTarget(out var env) || !env.IsOpen);
        s_made.Add(new(luaEnv, trackResurrection: true));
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

    /// <summary>Turns a folder into a Lua search pattern: "x\Lua" becomes "x/Lua/?.lua".</summary>
    public string ToPackagePath(string path)
    {
        path = path.Replace('\\', '/');
        return (path == "" || path.EndsWith('/') ? path : path + "/") + "?.lua";
    }

    public void LoadLuaFiles() => OnLoadFinished();

    /// <summary>Runs the start modules. The per-frame functions are looked up once, after "MockLua" and before "Main".</summary>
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
        HasStarted = TryCall("Main");
        if (HasStarted) return;
        using var globals = luaEnv!.Globals;
        using var package = globals.Get<LuaTable>("package")!;
        using var loaded = package.Get<LuaTable>("loaded")!;
        Log.Error("lua",
            "No script module defines the function 'Main', so the game doesn't start. Loaded are: "
                + $"{string.Join(", ", loaded.ToPairs<string, object>().Select(m => m.Key).Order())}");
    }

    /// <summary>Calls a global script function. Returns false if it doesn't exist.</summary>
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

    // ---- shutdown: a reload calls UnInit, and LuaDispose a frame later. The next run calls RetireCachedLuaEnv before it
    // loads, and ReleaseCachedLuaEnv after.

    /// <summary>Calls the scripts' UnInitGame. The per-frame calls continue afterwards.</summary>
    public void UnInit()
    {
        if (luaEnv != null) TryCall("UnInitGame");
        DebugTraceback = null;
    }

    public void LuaDispose()
    {
        if (cachedLastEnv != GameLua) ReleaseCachedLuaEnv();        // still cached if this run never finished loading
        cachedLastEnv = GameLua;
    }

    /// <summary>Ends all calls into the old scripts. Objects that outlive the reload may still hold their functions.</summary>
    internal static void RetireCachedLuaEnv() => cachedLastEnv?.Retire();

    public static void ReleaseCachedLuaEnv()
    {
        // An environment that is dropped without being disposed of closes once it is unreferenced, or at the next reload at the latest.
        if (s_dropped != null && s_dropped.TryGetTarget(out var dropped)) dropped.Dispose();
        s_dropped = null;
        if (LuaNeedDispose) cachedLastEnv?.Dispose(ModelReload.LuaReleaseInfo);
        else if (cachedLastEnv != null) s_dropped = new WeakReference<LuaEnv>(cachedLastEnv);
        cachedLastEnv = null;
    }

    /// <summary>Closes what the garbage collector would close later, perhaps while the next client runs.</summary>
    internal static void CloseAll()
    {
        foreach (var made in s_made)
            if (made.TryGetTarget(out var env)) env.Dispose();
    }

    protected override void OnQuit() => Destroy();

    /// <summary>Only releases the scripts' pause callback. Use DestroyNow to destroy the component.</summary>
    public new void Destroy()
    {
        LuaFunction.Of(applicationPause)?.Dispose();
        applicationPause = null;
    }
}
