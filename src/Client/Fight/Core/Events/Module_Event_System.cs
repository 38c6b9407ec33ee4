using Client.Common.Containers;

namespace ZorvGame;

/// <summary>A simple event bus, keyed by plain numbers. A listener must not add or remove listeners of the id being dispatched.</summary>
static class Module_Event_System
{
    public delegate void event_delegate(object? payload);

    static readonly Dictionary<int, List<event_delegate>> mEventCaches = [];

    /// <summary>A listener that is added twice is called twice.</summary>
    public static void addEventListener(int id, event_delegate listener) => mEventCaches.GetOrCreate(id).Add(listener);

    public static void removeEventListener(int id, event_delegate listener) =>
        mEventCaches.GetValueOrDefault(id)?.RemoveAll(listener.Equals);

    public static void dispatchEvent(int id, object? payload)
    {
        if (!mEventCaches.TryGetValue(id, out var listeners)) return;
        foreach (var listener in listeners) listener(payload);
    }
}
