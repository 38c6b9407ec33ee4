using Client.Common;
using Engine.Objects;

namespace Client.UI.Kit;

static class KitCallbacks
{
    /// <summary>Calls a widget's listeners in order. They may change the list meanwhile; that counts from the next call.</summary>
    public static void CallAll(this List<Callback> callbacks)
    {
        using var copy = PooledList<Callback>.Rent();
        copy.Items.AddRange(callbacks);
        foreach (var callback in copy.Items) callback.CallAll("a widget's event");
    }
}
