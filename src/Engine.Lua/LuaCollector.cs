using System.Diagnostics;

namespace Engine.Lua;

/// <summary>Drives Lua's garbage collector in small steps each frame. Left alone, it would do most of a cycle in one frame.</summary>
public sealed class LuaCollector
{
    const double Budget = 1;                        // milliseconds per frame; raised when memory grows faster
    const int StepSize = 8;                         // 2^8 bytes; with smaller steps, call overhead dominates
    const int FreeKilobytes = 16 << 10;             // what scripts may allocate in a frame before Lua collects by itself

    readonly LuaEnv _env;
    double _begin;                                  // the memory use that starts the next cycle, in kilobytes
    bool _rests = true;
    int _pause = 200;

    internal LuaCollector(LuaEnv env)
    {
        _env = env;
        Order("incremental", 0, 0, StepSize);
        Rest();
    }

    /// <summary>The scripts' memory use, in kilobytes.</summary>
    public double Memory => Order("count");

    /// <summary>How far memory may grow before the next cycle, in percent of its size after the last one.</summary>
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

    /// <summary>The collector's speed relative to allocation, for the steps that Lua triggers itself.</summary>
    public int StepMultiplier { set => Order("setstepmul", value); }

    /// <summary>Sets the threshold for the next cycle a little below Lua's own.</summary>
    void Rest() => _begin = Memory * Math.Max(1.1, _pause * 0.0075);

    /// <summary>Collects within the frame's time budget. Call it once a frame, while no script is running.</summary>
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
