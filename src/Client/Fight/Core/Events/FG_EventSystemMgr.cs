using System.Collections.Concurrent;
using Client.Common.Containers;
using EventTable = System.Collections.Generic.Dictionary<ZorvGame.FG_GameEvent, System.Collections.Generic.List<ZorvGame.FGEventDelegate>>;

namespace ZorvGame;

/// <summary>
/// The fight game's event bus. A map id selects the listeners of that battle map; no id selects the global ones.
/// Listeners run inside the dispatch, and an exception of theirs reaches the dispatcher. Main thread only.
/// </summary>
sealed class FG_EventSystemMgr
{
    static FG_EventSystemMgr? s_instance;

    readonly EventTable eventDics = [];
    readonly ConcurrentDictionary<long, EventTable> mapEventDics = [];

    public static FG_EventSystemMgr Instance => s_instance ??= new FG_EventSystemMgr();

    /// <summary>The number of global listeners, for finding leaks.</summary>
    public int ListenerCount => eventDics.Values.Sum(static listeners => listeners.Count);

    /// <summary>Does nothing if an equal listener is registered already.</summary>
    public void AddListener(FG_GameEvent gameEvent, FGEventDelegate listener, long? mapId = null)
    {
        var table = mapId is { } id ? mapEventDics.GetOrAdd(id, static _ => []) : eventDics;
        var listeners = table.GetOrCreate(gameEvent);
        if (!listeners.Contains(listener)) listeners.Add(listener);
    }

    /// <summary>The last listener moves into the freed slot, so a running dispatch skips it if that slot was already visited.</summary>
    public void RemoveListener(FG_GameEvent gameEvent, FGEventDelegate listener, long? mapId = null)
    {
        if (Find(gameEvent, mapId) is not { } listeners) return;
        var index = listeners.IndexOf(listener);
        if (index < 0) return;
        listeners[index] = listeners[^1];
        listeners.RemoveAt(listeners.Count - 1);
    }

    public void DispatchEvent(FG_GameEvent gameEvent, object? payload = null, long? mapId = null)
    {
        if (Find(gameEvent, mapId) is not { } listeners) return;
        for (var i = 0; i < listeners.Count; i++) listeners[i](payload);
    }

    /// <summary>Removes the global listeners; those of maps stay.</summary>
    public void Reset() => eventDics.Clear();

    /// <summary>Removes the listeners of one map.</summary>
    public void Reset(long? mapId)
    {
        if (mapId is { } id) mapEventDics.TryRemove(id, out _);
    }

    List<FGEventDelegate>? Find(FG_GameEvent gameEvent, long? mapId)
    {
        var table = eventDics;
        if (mapId is { } id && !mapEventDics.TryGetValue(id, out table)) return null;
        return table.TryGetValue(gameEvent, out var listeners) ? listeners : null;
    }
}
