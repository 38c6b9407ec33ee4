using System.Diagnostics;

namespace Engine.Lua;

/// <summary>
/// Lua's garbage collector. By itself it does much of a cycle within one frame; stepped from each frame, it takes a little
/// of every one instead.
/// </summary>
public sealed class LuaCollector
{
    const double Budget = 1;                        // milliseconds of a frame, while the scripts' memory doesn't outgrow it
    const int StepSize = 8;                         // 2^8 bytes: the smallest steps that aren't mostly calls
    const int FreeKilobytes = 16 << 10;             // what scripts may allocate in a frame before the collector steps in by itself

    readonly LuaEnv _env;
    double _begin;                                  // of the next cycle, in kilobytes
    bool _rests = true;
    int _pause = 200;

    internal LuaCollector(LuaEnv env)
    {
        _env = env;
        Order("incremental", 0, 0, StepSize);
        Rest();
    }

    /// <summary>What the scripts use, in kilobytes.</summary>
    public double Memory => Order("count");

    /// <summary>How large the memory may grow between cycles, in percent of what the last one left.</summary>
    public int Pause
    {
        get => _pause;
        set
        {
            _pause = value;
            Order("setpause", value);
            Rest();
        }
    }

    /// <summary>How much it does for what is allocated, where it steps in by itself.</summary>
    public int StepMultiplier { set => Order("setstepmul", value); }

    /// <summary>A cycle begins a little before the collector would begin one by itself.</summary>
    void Rest() => _begin = Memory * Math.Max(1.1, _pause * 0.0075);

    /// <summary>Once in each frame, when no script runs.</summary>
    public void Step()
    {
        var memory = Memory;
        if (_rests && memory < _begin) return;
        _rests = false;
        var budget = Budget * Math.Max(1, memory / _begin);
        var start = Stopwatch.GetTimestamp();
        do
        {
            if (!EndsCycle()) continue;
            _rests = true;
            Rest();
            return;
        }
        while (Stopwatch.GetElapsedTime(start).TotalMilliseconds < budget);
        Order("step", -FreeKilobytes);
    }

    bool EndsCycle()
    {
        using var call = new LuaCall(_env, _env.Cage.Collect);
        call.Push("step");
        call.Run(1);
        return call.Get<bool>(1);
    }

    double Order(string name, int a = 0, int b = 0, int c = 0)
    {
        using var call = new LuaCall(_env, _env.Cage.Collect);
        call.Push(name);
        call.Push(a);
        call.Push(b);
        call.Push(c);
        call.Run(1);
        return call.Is<double>(1) ? call.Get<double>(1) : 0;
    }
}
