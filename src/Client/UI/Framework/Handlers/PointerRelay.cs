using Engine.Frames;
using Engine.Objects;
using Engine.UI.Pointers;

namespace Client.UI.Framework.Handlers;

/// <summary>
/// Passes pointer events on to objects that lie below the one that got them. An object gets each event once at most, however
/// many relays pass it on: one tap must not buy twice.
/// </summary>
static class PointerRelay
{
    /// <summary>Who has had which event in this frame. A pointer has at most one event of each kind in a frame.</summary>
    static readonly List<(PointerEvent Pointer, Type Kind, SceneObject Receiver)> s_served = [];

    static long s_frame;

    /// <summary>All graphics under the pointer, the topmost first.</summary>
    public static PooledList<UIHit> HitsUnder(PointerEvent e)
    {
        var hits = PooledList<UIHit>.Rent();
        UIRays.Cast(e.Position, hits.Items);
        return hits;
    }

    public static void Pass<T>(SceneObject from, SceneObject to, PointerEvent e, Action<T, PointerEvent> call) where T : class
    {
        if (s_frame != Clock.Frame) s_served.Clear();
        s_frame = Clock.Frame;
        MarkServed(e, typeof(T), from);
        if (MarkServed(e, typeof(T), to)) UIEvents.Execute(to, e, call);
    }

    /// <summary>False if the object has had the event already.</summary>
    static bool MarkServed(PointerEvent e, Type kind, SceneObject receiver)
    {
        if (s_served.Contains((e, kind, receiver))) return false;
        s_served.Add((e, kind, receiver));
        return true;
    }
}
