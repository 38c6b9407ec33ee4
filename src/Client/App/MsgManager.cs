using System.Collections;
using Engine;

namespace Client.App;

static class MsgManager
{
    public static bool Broadcast(string key, Hashtable? table = null)
    {
        Log.Info("bus", key);
        return false;
    }
}
