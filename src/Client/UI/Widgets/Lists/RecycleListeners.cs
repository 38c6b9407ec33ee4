using Client.Common.Containers;
using Engine.Objects;

namespace Client.UI.Widgets.Lists;

/// <summary>The components inside a list view's rows that want to hear when their row is handed to another entry.</summary>
sealed class RecycleListeners(Component list)
{
    readonly Dictionary<Transform, List<IZVUIRecycleListener>> _item2RecycleListenerDict = [];
    readonly Dictionary<IZVUIRecycleListener, Behaviour> _recycleListenerDict = [];

    public void Add(IZVUIRecycleListener listener, Behaviour behaviour)
    {
        // A row is a grandchild of the list: the content lies between them.
        var row = behaviour.Transform;
        while (row != null && row.Parent?.Parent != list.Transform) row = row.Parent;
        if (row == null) return;
        var listeners = _item2RecycleListenerDict.GetOrCreate(row);
        listeners.Add(listener);
        _recycleListenerDict[listener] = behaviour;
    }

    /// <summary>The listener leaves its row's list when that row is next reused.</summary>
    public void Remove(IZVUIRecycleListener listener) => _recycleListenerDict.Remove(listener);

    public void Tell(Transform row)
    {
        if (!_item2RecycleListenerDict.TryGetValue(row, out var listeners)) return;
        for (var i = listeners.Count - 1; i >= 0; i--)
        {
            if (_recycleListenerDict.GetValueOrDefault(listeners[i]) != null) listeners[i].OnUIRecycle();
            else
            {
                Remove(listeners[i]);
                listeners.RemoveAt(i);
            }
        }
    }
}
