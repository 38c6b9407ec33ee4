using System.Text;

namespace ZorvGame;

/// <summary>Tracks the counts of all object pools. A pool registers on the thread that first uses it.</summary>
static class ObjectPoolTracer
{
    public delegate int TraceCallback();

    public readonly record struct Callback(TraceCallback RentCount, TraceCallback ReturnCount);

    static readonly Dictionary<Type, Callback> Stats = [];

    /// <summary>Registers a pool. Call it only once for each element type.</summary>
    public static void Register(Type type, TraceCallback rentCountCallback, TraceCallback returnCountCallback)
    {
        lock (Stats) Stats.Add(type, new Callback(rentCountCallback, returnCountCallback));
    }

    /// <summary>The hook for a report of the pools. It writes nothing.</summary>
    public static void Trace(StringBuilder report) { }
}
