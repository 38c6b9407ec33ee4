/*
 * Keeps behaviours sorted by wake number and calls one callback on each. Run walks the list by
 * index, so while it runs nothing may shift: Add parks newcomers in a second list, and Remove only
 * empties a slot. Run merges the newcomers when the pass ends, and drops empty slots when the next
 * one begins.
 */
using Engine.Objects;

namespace Engine.Frames;

/// <summary>
/// The behaviours that receive one kind of step callback, in wake order. One added during a pass first runs in the next pass; one removed
/// during a pass is skipped at once.
/// </summary>
sealed class StepList(string name, Action<Behaviour> step, bool afterFirstStep = true)
{
    /// <summary>
    /// Sorted by Wake without duplicates, which IndexOf relies on. A null Item is a slot whose
    /// behaviour was removed; its number stays to keep the order.
    /// </summary>
    readonly List<(long Wake, Behaviour? Item)> _items = [];
    readonly List<Behaviour> _added = [];
    bool _running, _hasHoles;

    public void Add(Behaviour item)
    {
        if (_running) _added.Add(item);
        else Insert(item);
    }

    public void Remove(Behaviour item)
    {
        // An item added during this pass isn't in the main list yet, so taking it back here is
        // enough.
        if (_added.Remove(item)) return;
        var index = IndexOf(item.WakeNumber);
        if (index < 0 || !ReferenceEquals(_items[index].Item, item)) return;
        _items[index] = (item.WakeNumber, null);
        _hasHoles = true;
    }

    public void Run()
    {
        if (_hasHoles)
        {
            _items.RemoveAll(static i => i.Item is null);
            _hasHoles = false;
        }
        _running = true;
        for (var i = 0; i < _items.Count; i++)
        {
            // Items that haven't had FirstStep are passed over, not removed, so they join in a
            // later pass.
            if (_items[i].Item is not { } item || afterFirstStep && !item.HasStarted) continue;
            try
            {
                step(item);
            }
            catch (Exception e)
            {
                // One behaviour's failure doesn't keep the others from their step.
                item.LogFailure(name, e);
            }
        }
        _running = false;
        foreach (var item in _added) Insert(item);
        _added.Clear();
    }

    public void Clear()
    {
        _items.Clear();
        _added.Clear();
        _running = false;
        _hasHoles = false;
    }

    void Insert(Behaviour item)
    {
        var index = IndexOf(item.WakeNumber);
        if (index >= 0) _items[index] = (item.WakeNumber, item);       // reuse the slot that it left
        else _items.Insert(~index, (item.WakeNumber, item));
    }

    int IndexOf(long wake)
    {
        // A miss returns the complement of the insertion place, which is negative even for place
        // 0. With wakes 3, 5 and 9, looking for 7 ends with low at 2 and returns -3, and ~(-3) is
        // 2 again.
        int low = 0, high = _items.Count - 1;
        while (low <= high)
        {
            var middle = (low + high) / 2;
            var found = _items[middle].Wake;
            if (found == wake) return middle;
            if (found < wake) low = middle + 1;
            else high = middle - 1;
        }
        return ~low;
    }
}
