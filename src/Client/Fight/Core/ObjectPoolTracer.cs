namespace ZorvGame;

/// <summary>Knows the counts of every pool that exists. Pools register on whatever thread uses them first.</summary>
static class ObjectPoolTracer
{
    public delegate int TraceCallback();

    public readonly record struct Callback(TraceCallback RentCount, TraceCallback ReturnCount);

    static readonly Dictionary<Type, Callback> Stats = [];

    /// <summary>Once for each element type.</summary>
    public static void Register(Type type, TraceCallback rentCountCallback, TraceCallback returnCountCallback)
    {
        lock (Stats) Stats.Add(type, new Callback(rentCountCallback, returnCountCallback));
    }
}
