using Client.Common;
using Client.Common.Containers;
using Client.UI.Framework;

namespace Client.UI.Kit;

static class KitCallbacks
{
    /// <summary>Calls a widget's listeners in order. They may change the list meanwhile; that counts from the next call.</summary>
    public static void CallAll(this List<Callback> callbacks)
    {
        var copy = ListPool<Callback>.Get();
        copy.AddRange(callbacks);
        foreach (var callback in copy) callback.CallAll("a widget's event");
        copy.Recycle();
    }
}
