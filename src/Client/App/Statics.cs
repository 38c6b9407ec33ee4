using Client.Common.Timing;
using Client.Data;
using Client.Diagnostics;
using Client.Diagnostics.Crashes;
using Client.Diagnostics.Reports;
using Client.Diagnostics.Statistics;
using Client.Net;
using Client.Net.Connections;
using Client.Net.Older;
using Client.Resources;
using Client.Script;
using Protocol.Files;

namespace Client.App;

/// <summary>
/// Lets one process run many clients, one after the other, as tests do. After the program has stopped, this list ends whatever
/// the subsystems keep alive beyond their static fields: threads, sockets, open files, Lua states. The tests' fixture then puts the
/// fields themselves back as they are in a new process. A reload doesn't use it.
/// </summary>
static class Statics
{
    public static void Reset()
    {
        NetSocketProtocol.UnInit();
        TCPConnection.DisconnectAll();
        NetSocket.UnInitAll();
        AssetUpdateManager.StopThreads();
        GameData.InitThread();
        LuaManager.CloseAll();
        Loom.WaitForJobs();
        LogManager.AbortUploads();
        HttpAppender.StopAll();
        UDPSender.Close();
        Log4NetManager.UnInit();
        ProfileMgr.StopListening();
        CrashFiles.Shared.IgnoreUncaught();
        Fence.Clear();
    }
}
