namespace ZorvGame;

/// Knows the counts of every pool that exists. Pools register on whatever thread uses them first.
static class ObjectPoolTracer
{
    public delegate int TraceCallback();

    public readonly record struct Callback(TraceCallback RentCount, TraceCallback ReturnCount);

    static readonly Dictionary<Type, Callback> Stats = [];

    /// Once for each element type.
    public static void Register(Type type, TraceCallback rentCountCallback, TraceCallback returnCountCallback)
    {
        lock (Stats) Stats.Add(type, new Callback(rentCountCallback, returnCountCallback));
    }
}
