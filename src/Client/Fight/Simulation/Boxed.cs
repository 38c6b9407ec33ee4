namespace ZorvGame;

/// <summary>Cached boxes for event payloads, so that dispatching an event in a battle step allocates nothing.</summary>
static class Boxed
{
    const int Slots = 256;

    static readonly object s_true = true;
    static readonly object s_false = false;
    static readonly Dictionary<int, object> s_ids = [];
    static readonly object?[] s_uids = new object?[Slots];

    public static object Of(bool value) => value ? s_true : s_false;

    /// <summary>For table ids. There are few of them, so each keeps its box.</summary>
    public static object Of(int id)
    {
        if (s_ids.TryGetValue(id, out var box)) return box;
        box = id;
        s_ids[id] = box;
        return box;
    }

    /// <summary>For uids. They keep growing, so a newer one replaces an older one in its slot.</summary>
    public static object Of(long uid)
    {
        ref var slot = ref s_uids[uid & (Slots - 1)];
        if (slot is not long kept || kept != uid) slot = uid;
        return slot;
    }
}
