using Engine.Frames;
using Engine.Objects;

namespace Engine.Routines;

/// <summary>Calls methods by name after a delay in scaled time, once or repeatedly.</summary>
static class DelayedCalls
{
    sealed class Call(Behaviour owner, string method, double due, double interval)
    {
        public readonly Behaviour Owner = owner;
        public readonly string Method = method;
        public readonly double Interval = interval;
        public readonly long AddedInFrame = Clock.Frame;
        public double Due = due;
        public bool IsOver;
    }

    static readonly List<Call> s_calls = [];

    public static void Add(Behaviour owner, string method, double delay, double interval)
    {
        owner.UsesDelayedCalls = true;
        s_calls.Add(new Call(owner, method, Clock.Time + delay, interval));
    }

    public static void Cancel(Behaviour owner, string? method = null)
    {
        if (!owner.UsesDelayedCalls) return;
        foreach (var call in s_calls)
            if (ReferenceEquals(call.Owner, owner) && (method == null || call.Method == method)) call.IsOver = true;
    }

    public static void Run()
    {
        for (var i = 0; i < s_calls.Count; i++)
        {
            var call = s_calls[i];
            if (call.IsOver || call.AddedInFrame == Clock.Frame || Clock.Time < call.Due) continue;
            if (call.Interval > 0) call.Due += call.Interval;
            else call.IsOver = true;
            NamedMethods.Call(call.Owner, call.Method, null);
        }
        s_calls.RemoveAll(static c => c.IsOver);
    }

    public static void Clear() => s_calls.Clear();
}
