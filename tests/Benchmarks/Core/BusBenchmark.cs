using System.Collections;
using Benchmarks.Measuring;
using Client.App;
using Client.Common;

namespace Benchmarks.Core;

/// <summary>Broadcasts a million messages to one C# listener.</summary>
static class BusBenchmark
{
    const string Key = "city:action_step";
    const int Messages = 1_000_000;

    static int s_heard;

    public static void Run()
    {
        var table = new Hashtable();
        Callback<Hashtable> listener = static _ => s_heard++;
        var listeners = new Dictionary<string, Callback<Hashtable>> { [Key] = listener };
        MsgManager.AddListener(Key, listener);
        Ratio.Print("a million messages to one listener, against a dictionary's look-up and the call",
            () =>
            {
                for (var i = 0; i < Messages; i++) MsgManager.Broadcast(Key, table);
            },
            () =>
            {
                for (var i = 0; i < Messages; i++) listeners[Key](table);
            });
        MsgManager.UnInit();
    }
}
