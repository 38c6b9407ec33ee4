using Client.Common.Containers;
using Engine.Objects;
using ZorvGame;
using Debuger = Client.Diagnostics.Debuger;

namespace Client.Story.Graph;

/// <summary>The story's event bus. Listeners may add and remove listeners, and dispatch further events. Main thread only.</summary>
sealed class EventManager
{
    static EventManager? s_instance;

    readonly Dictionary<GameEvent, List<Listener>> eventDics = [];

    /// <summary>
    /// One registration. A callback that is removed and added again during a dispatch is a new one, and doesn't hear that event.
    /// </summary>
    sealed class Listener(FGEventDelegate call)
    {
        public FGEventDelegate Call => call;
    }

    /// <summary>For finding leaks.</summary>
    public int ListenerCount => eventDics.Values.Sum(static listeners => listeners.Count);

    public static EventManager GetInstance() => s_instance ??= new EventManager();

    public void AddListener(GameEvent key, FGEventDelegate func)
    {
        var listeners = eventDics.GetOrCreate(key);
        if (listeners.Exists(listener => listener.Call == func)) Debuger.LogError("已注册方法,检查是否重复注册:" + key);
        else listeners.Add(new Listener(func));
    }

    /// <summary>The last listener moves into the freed slot.</summary>
    public void RemoveListener(GameEvent key, FGEventDelegate func)
    {
        if (!eventDics.TryGetValue(key, out var listeners)) Debuger.LogError("尚未注册，检查是否注册过");
        else if (listeners.FindIndex(listener => listener.Call == func) is >= 0 and var index)
        {
            listeners[index] = listeners[^1];
            listeners.RemoveAt(listeners.Count - 1);
        }
        else Debuger.LogError("尚未注册，检查是否注册过:" + key);
    }

    /// <summary>Calls the listeners from the last to the first, except those that are removed meanwhile.</summary>
    public void DispatchEvent(GameEvent key, object? param = null)
    {
        Debuger.Log($"派发事件:{key}  值为:{param ?? "null"}");
        if (!eventDics.TryGetValue(key, out var listeners))
        {
            Debuger.LogError("派发没有监听事件");
            return;
        }
        using var copy = PooledList<Listener>.Rent();
        copy.Items.AddRange(listeners);
        for (var i = copy.Items.Count - 1; i >= 0; i--)
            if (listeners.Contains(copy.Items[i])) copy.Items[i].Call(param);
    }

    public void ClearEvents() => eventDics.Clear();
}
