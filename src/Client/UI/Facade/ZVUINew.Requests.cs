using Client.Net;

namespace Client.UI.Facade;

// Limits and priorities of the request queue. They outlast a reload.
static partial class ZVUINew
{
    public static void SetMaxSendingListSize(int size) => NetReqQueue.SetMaxSendingListSize(size);

    public static void SetMaxTotalListSize(int size) => NetReqQueue.SetMaxTotalListSize(size);

    public static void AddLowPriorityCmd(string cmd) => NetSocketProtocol.AddLowPriorityCmd(cmd);

    public static void RemoveLowPriorityCmd(string cmd) => NetSocketProtocol.RemoveLowPriorityCmd(cmd);
}
