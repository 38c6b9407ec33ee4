using Engine.Frames;
using Engine.Lua.Interop;
using static Engine.Lua.Interop.Native;

namespace Engine.Lua;

/// <summary>
/// Logs where a script is when scripts have held up one frame for ten seconds, as a loop without an end does. The script itself goes on.
/// </summary>
/// <remarks>
/// Running scripts pay nothing for it: a timer looks once a second from a thread of its own. Only when the ten seconds are nearly over does
/// it set a hook on every coroutine, which Lua allows at any time from any thread. In the one that runs, the hook is called before the next
/// Lua instruction, on the scripts' thread.
/// </remarks>
sealed unsafe class LuaWatch : IDisposable
{
    const int LooksUntilTold = 10;

    /// <summary>A look counts only if the process has computed for this share of the time since the last one that did.</summary>
    const double LeastWork = 0.8;

    /// <summary>A script that runs answers at once. If none does, a C# function is at work.</summary>
    const int AnswerMilliseconds = 300;

    readonly Lock _look = new();                    // a look can take longer than the timer's period
    readonly Lock _gate = new();                    // keeps the state open, and the coroutines alive, while the timer uses them
    readonly HashSet<nint> _coroutines;
    readonly ManualResetEventSlim _answered = new();
    readonly LuaEnv _env;
    readonly Timer _timer;
    bool _isClosed;
    string? _place;
    long _frame;
    TimeSpan _work;
    int _looks;

    /// <summary>The timer holds the environment only weakly, so that a dropped one can be collected.</summary>
    public LuaWatch(LuaEnv env)
    {
        _env = env;
        _coroutines = [env.Running];                // the main one, which lives as long as the state
        _timer = new Timer(static watch =>
        {
            if (((WeakReference<LuaWatch>)watch!).TryGetTarget(out var target)) target.Look();
        }, new WeakReference<LuaWatch>(this), Period, Period);
    }

    /// <summary>The milliseconds between two looks. Tests are in a hurry.</summary>
    internal static int Period { get; set; } = 1000;

    /// <summary>On return, the timer no longer touches the environment.</summary>
    public void Dispose()
    {
        lock (_gate) _isClosed = true;
        _timer.Dispose();
    }

    internal void Add(nint coroutine)
    {
        lock (_gate) _coroutines.Add(coroutine);
    }

    /// <summary>Must be called before Lua frees the coroutine.</summary>
    internal void Remove(nint coroutine)
    {
        lock (_gate) _coroutines.Remove(coroutine);
    }

    /// <summary>The hook's answer: where the script is, in the form "FILE:LINE: ".</summary>
    internal void Answer(string? place)
    {
        Volatile.Write(ref _place, place);
        _answered.Set();
    }

    /// <summary>
    /// Counts looks rather than time, and only those before which the process was at work. So no healthy script is named because the
    /// machine is busy with other programs or sleeps, or because a debugger holds the process.
    /// </summary>
    void Look()
    {
        string? place;
        lock (_look)
        {
            var goesOn = _env.IsCalled && _frame == Clock.Frame;
            var work = Environment.CpuUsage.TotalTime;
            if (goesOn && (work - _work).TotalMilliseconds < Period * LeastWork) return;
            _work = work;
            _frame = Clock.Frame;
            _looks = goesOn ? _looks + 1 : 0;
            if (_looks is not (LooksUntilTold - 1 or LooksUntilTold)) return;
            place = Ask();
            // A C# function may take its time, for instance while the system shows a dialog. Two answers in a row mean that Lua runs.
            if (place == null) _looks = 0;
            if (_looks < LooksUntilTold) return;
        }
        Log.Error("lua", $"{place}this script has held up the game for ten seconds, and still runs. Does one of its loops never end?");
    }

    /// <summary>Null if no Lua code runs.</summary>
    string? Ask()
    {
        lock (_gate)
        {
            if (_isClosed) return null;
            _answered.Reset();
            foreach (var coroutine in _coroutines) lua_sethook(coroutine, &Callbacks.TellPlace, CountHook, 1);
        }
        return _answered.Wait(AnswerMilliseconds) ? Volatile.Read(ref _place) : null;
    }
}
