using System.Collections;
using Client.Common;
using Engine;

namespace Client.App;

static class MsgManager
{
    static Callback<string, string>? m_broadcast_msg_to_luacbk;

    public static void SetMsgToLuaCbk(Callback<string, string>? cbk) => m_broadcast_msg_to_luacbk = cbk;

    public static bool Broadcast(string key, Hashtable? table = null)
    {
        Log.Info("bus", key);
        return false;
    }
}
