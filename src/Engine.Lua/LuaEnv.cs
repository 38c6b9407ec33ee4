using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using static Engine.Lua.Native;

namespace Engine.Lua;

/// <summary>
/// An environment in which scripts run, apart from all others. They see the classes that were added to it, and of Lua's
/// own libraries what doesn't lead out of the program. Only the thread that made it may use it.
/// </summary>
public sealed unsafe class LuaEnv : IDisposable
{
    /// <summary>Dropped without being closed, or closed from within a script's call: the next Tick or new environment closes them.</summary>
    static readonly ConcurrentQueue<LuaEnv> s_waiting = new();

    /// <summary>Where in the thread's stack C# called a script from the least deep.</summary>
    [ThreadStatic] static nint s_stackStart;

    readonly nint _main;
    GCHandle _self;
    int _thread = Environment.CurrentManagedThreadId;
    int _calls;
    Action<string>? _report;

    public LuaEnv()
    {
        CheckStack(spare: 64 << 10);                // all of it must fit
        CloseDropped();
        _main = Running = luaL_newstate();
        if (_main == 0) throw new OutOfMemoryException("No memory for a Lua environment");
        // Lua copies the bytes in front of its main state in front of each coroutine's.
        _self = GCHandle.Alloc(this, GCHandleType.WeakTrackResurrection);
        *(nint*)(_main - sizeof(nint)) = GCHandle.ToIntPtr(_self);
        lua_setwarnf(_main, &Callbacks.Warn, _main);
        Cage = new Cage(_main);
        Objects = new ObjectTable(_main);
        Held = new HeldValues(this);
        Classes = new ClassTable(this, _main);
        CommonClasses.AddAll(this);
        Collector = new LuaCollector(this);
    }

    ~LuaEnv()
    {
        if (IsOpen) s_waiting.Enqueue(this);
    }

    internal static LuaEnv Of(nint L) => Unsafe.As<LuaEnv>(GCHandle.FromIntPtr(*(nint*)(L - sizeof(nint))).Target!);

    /// <summary>The coroutine in which Lua is, or was last: C# calls Lua on it, so that Lua can count how deep it is.</summary>
    internal nint Running { get; set; }

    internal Cage Cage { get; }
    internal ObjectTable Objects { get; }
    internal HeldValues Held { get; }
    internal List<ModuleFinder> Finders { get; } = [];
    internal StringBuilder Warning { get; } = new();

    /// <summary>What scripts see of C#.</summary>
    public ClassTable Classes { get; }

    public bool IsOpen => _self.IsAllocated;

    /// <summary>C# objects that scripts refer to, or did until Lua's collector last came by.</summary>
    public int ObjectCount => Objects.Count;

    /// <summary>Logs each script function that C# lets go of.</summary>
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

    /// <summary>Runs a text and returns all results. Error messages call it by the name.</summary>
    public object?[] Run(string text, string name) => Run(Encoding.UTF8.GetBytes(text), name);

    /// <summary>The bytes are needed only until the text has been compiled, before it runs.</summary>
    public object?[] Run(ReadOnlySpan<byte> text, string name)
    {
        using var call = new LuaCall(this, text, name);
        return call.RunForAll();
    }

    /// <summary>Asked by `require`, in the order in which they were added.</summary>
    public void AddFinder(ModuleFinder find) => Finders.Add(find);

    /// <summary>Lets `require` find a listed class under a module's name.</summary>
    public void AddModule(string name, Type type) => Globals.Get<LuaTable>("package")!.Get<LuaTable>("loaded")!.Set(name, type);

    internal bool IsOnItsThread => Environment.CurrentManagedThreadId == _thread;

    internal LuaStack EnterCall()
    {
        if (!IsOnItsThread) throw new InvalidOperationException("Scripts run only on the thread that made their environment: hand the call over to it");
        if (!IsOpen) throw new ObjectDisposedException(nameof(LuaEnv), "The script environment is closed");
        CheckStack();
        _calls++;
        return new LuaStack(Running);
    }

    /// <summary>Lua counts how deep scripts and C# call each other, but in each environment anew.</summary>
    static void CheckStack(int spare = 0)
    {
        const int Most = 768 << 10;                 // bytes; the smallest main thread has twice as much
        byte here = 0;
        var place = (nint)(&here);
        if (place > s_stackStart) s_stackStart = place;
        else if (s_stackStart - place > Most - spare) throw new LuaException("stack overflow: environments call each other too deep");
    }

    internal void LeaveCall() => _calls--;

    // ---- memory and life

    public LuaCollector Collector { get; }

    /// <summary>Frees what C# has let go of. Lua's side is freed as its collector comes by.</summary>
    public void Tick()
    {
        CloseDropped();
        if (IsOpen) Held.Release();
    }

    public void Dispose() => Dispose(null);

    /// <summary>The report gets the places of the script functions that C# still holds, a line for each; "" if there are none.</summary>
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
            GC.Collect();                           // else it would name functions that nobody refers to any more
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
        _calls++;                                   // finalisers of scripts run now, and may not close it again
        lua_close(_main);
        Held.Forget();
        _self.Free();
        GC.SuppressFinalize(this);
    }

    /// <summary>Closes what nobody refers to any more, on this thread: its scripts may clean up after themselves.</summary>
    public static void CloseDropped()
    {
        while (s_waiting.TryDequeue(out var env)) env.Dispose(env._report);
    }
}
