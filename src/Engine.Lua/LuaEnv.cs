using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using Engine.Lua.Interop;
using static Engine.Lua.Interop.Native;

namespace Engine.Lua;

/// <summary>
/// An isolated Lua environment. Its scripts see only the classes added to it and the sandboxed standard libraries. Only
/// the thread that created it may use it.
/// </summary>
public sealed unsafe class LuaEnv : IDisposable
{
    /// <summary>
    /// Environments waiting to be closed: finalised ones, and those disposed of during a script call. The next
    /// Tick or new environment closes them.
    /// </summary>
    static readonly ConcurrentQueue<LuaEnv> s_waiting = new();

    /// <summary>The shallowest stack address from which this thread has called a script. CheckStack measures depth from it.</summary>
    [ThreadStatic] static nint s_stackStart;

    readonly nint _main;
    GCHandle _self;
    int _thread = Environment.CurrentManagedThreadId;
    int _calls;
    Action<string>? _report;

    public LuaEnv()
    {
        CheckStack(spare: 64 << 10);                // leave room for the whole set-up
        CloseDropped();
        _main = luaL_newstate();
        Running = _main;
        if (_main == 0) throw new OutOfMemoryException("No memory for a Lua environment");
        // Store the handle in the state's extra space, just before the state. Lua copies that space to every coroutine.
        _self = GCHandle.Alloc(this, GCHandleType.WeakTrackResurrection);
        *(nint*)(_main - sizeof(nint)) = GCHandle.ToIntPtr(_self);
        lua_setwarnf(_main, &Callbacks.Warn, _main);
        Cage = new Cage(_main);
        Objects = new ObjectTable(_main);
        Held = new HeldValues(this);
        Classes = new ClassTable(this, _main);
        CommonClasses.AddAll(this);
        Collector = new LuaCollector(this);
        Watch = new LuaWatch(this);
    }

    ~LuaEnv()
    {
        if (IsOpen) s_waiting.Enqueue(this);
    }

    internal static LuaEnv Of(nint L) => Unsafe.As<LuaEnv>(GCHandle.FromIntPtr(*(nint*)(L - sizeof(nint))).Target!);

    /// <summary>
    /// The coroutine that is running or ran last. C# calls into Lua on it, so that Lua's nesting limit counts those calls.
    /// </summary>
    internal nint Running { get; set; }

    /// <summary>Whether C# is calling a script at this moment. Any thread may ask.</summary>
    internal bool IsCalled => Volatile.Read(ref _calls) > 0;

    internal LuaWatch Watch { get; }
    internal Cage Cage { get; }
    internal ObjectTable Objects { get; }
    internal HeldValues Held { get; }
    internal List<ModuleFinder> Finders { get; } = [];
    internal StringBuilder Warning { get; } = new();

    /// <summary>The C# classes that scripts can use.</summary>
    public ClassTable Classes { get; }

    public bool IsOpen => _self.IsAllocated;

    internal bool IsRetired { get; private set; }

    /// <summary>The number of C# objects that Lua holds, including unreachable ones that it hasn't collected yet.</summary>
    public int ObjectCount => Objects.Count;

    /// <summary>When true, logs each script function that C# releases.</summary>
    public bool LogReleases { get; set; }

    /// <summary>The scripts' global variables.</summary>
    public LuaTable Globals
    {
        get
        {
            var L = EnterCall().State;
            lua_rawgeti(L, Registry, Native.Globals);
            var globals = (LuaTable)Held.Hold(L, lua_gettop(L));
            lua_settop(L, -2);
            LeaveCall();
            return globals;
        }
    }

    // ---- running

    /// <summary>Runs source text and returns all results. The name identifies it in error messages.</summary>
    public object?[] Run(string text, string name) => Run(Encoding.UTF8.GetBytes(text), name);

    /// <summary>Runs UTF-8 source text. It is compiled before it runs, so nested calls may reuse the buffer.</summary>
    public object?[] Run(ReadOnlySpan<byte> text, string name)
    {
        using var call = new LuaCall(this, text, name);
        return call.RunForAll();
    }

    /// <summary>Adds a module finder. `require` tries the finders in the order in which they were added.</summary>
    public void AddFinder(ModuleFinder find) => Finders.Add(find);

    /// <summary>Lets `require` find a listed class under a module's name.</summary>
    public void AddModule(string name, Type type) => Globals.Get<LuaTable>("package")!.Get<LuaTable>("loaded")!.Set(name, type);

    internal bool IsOnItsThread => Environment.CurrentManagedThreadId == _thread;

    internal LuaStack EnterCall()
    {
        if (!IsOnItsThread)
            throw new InvalidOperationException("Scripts run only on the thread that made their environment: hand the call over to it");
        if (!IsOpen) throw new ObjectDisposedException(nameof(LuaEnv), "The script environment is closed");
        CheckStack();
        _calls++;
        return new LuaStack(Running);
    }

    /// <summary>Guards the native stack. Lua limits nested calls only within one environment, not across several.</summary>
    static void CheckStack(int spare = 0)
    {
        const int Most = 768 << 10;                 // bytes; half of the smallest main thread stack
        byte here = 0;
        var place = (nint)(&here);
        if (place > s_stackStart) s_stackStart = place;
        else if (s_stackStart - place > Most - spare) throw new LuaException("stack overflow: environments call each other too deep");
    }

    internal void LeaveCall() => _calls--;

    /// <summary>For profiling: gets the name of each C# function that a script of any environment calls.</summary>
    public static Action<string>? CallListener { get; set; }

    // ---- memory and lifetime

    public LuaCollector Collector { get; }

    /// <summary>Releases the Lua values that C# no longer references, and closes the waiting environments.</summary>
    public void Tick()
    {
        CloseDropped();
        if (IsOpen) Held.Release();
    }

    /// <summary>
    /// Makes the functions and tables that C# holds do nothing from now on, as after closing. The environment itself stays open.
    /// </summary>
    public void Retire()
    {
        if (IsOpen && !IsRetired) Held.NoteFunctions();
        IsRetired = true;
    }

    public void Dispose() => Dispose(null);

    /// <summary>
    /// Closes the environment. The report gets the source locations of the script functions that C# still holds, one to a line.
    /// </summary>
    public void Dispose(Action<string>? report)
    {
        if (!IsOpen) return;
        if (_calls > 0)
        {
            _report = report;
            s_waiting.Enqueue(this);
            return;
        }
        _thread = Environment.CurrentManagedThreadId;
        if (report != null)
        {
            GC.Collect();                           // so that unreachable references aren't reported
            GC.WaitForPendingFinalizers();
        }
        Held.Release();
        var places = string.Join('\n', Held.NoteFunctions());
        try
        {
            report?.Invoke(places);
        }
        catch (Exception e)
        {
            Log.Error("lua", "The report about script functions that C# still holds failed", e);
        }
        Watch.Dispose();
        _calls++;                                   // Lua finalisers run now; this keeps them from closing it again
        lua_close(_main);
        Held.Forget();
        _self.Free();
        GC.SuppressFinalize(this);
    }

    /// <summary>Closes the waiting environments on this thread, where their scripts' finalisers can run safely.</summary>
    public static void CloseDropped()
    {
        // An environment whose script is still running queues itself again, so each one gets only one try.
        for (var left = s_waiting.Count; left > 0 && s_waiting.TryDequeue(out var env); left--) env.Dispose(env._report);
    }
}
