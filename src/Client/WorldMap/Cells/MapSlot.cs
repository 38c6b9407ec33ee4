using System.Numerics;
using Engine.Objects;

namespace Client.WorldMap.Cells;

/// <summary>
/// Sits on a transform that shows at most one map object, as its first child. It numbers the requests, because an object that has to be
/// downloaded may arrive when the slot has long been given to another cell.
/// </summary>
sealed class MapSlot : Component
{
    /// <summary>The number of the newest request. An answer to any other is out of date.</summary>
    public int Request { get; private set; }

    /// <summary>The object that the newest request found in the slot under the right name. Null if a new one is needed.</summary>
    public Transform? Kept { get; private set; }

    /// <summary>
    /// Starts a request for an object. One of that name stays in the slot; any other is moved to the pool's root and handed to discard.
    /// </summary>
    public static MapSlot Ask(Transform place, string? name, ZVItemPool pool, Action<Transform> discard)
    {
        var slot = place.SceneObject.GetOrAdd<MapSlot>();
        slot.Request++;
        var old = place.ChildCount > 0 ? place.Child(0) : null;
        slot.Kept = old != null && old.Name == name ? old : null;
        if (old == null || slot.Kept != null) return slot;

        var root = pool.GetParent();
        old.SetParent(root.OrNull());          // a destroyed root counts as none
        old.LocalPosition = Vector3.Zero;
        discard(old);
        return slot;
    }
}
