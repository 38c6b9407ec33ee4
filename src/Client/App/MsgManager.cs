using Engine;

namespace Client.App;

static class MsgManager
{
    public static void Broadcast(string key) => Log.Info("bus", key);
}
