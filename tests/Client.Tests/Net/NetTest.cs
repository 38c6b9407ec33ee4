using Client.App;
using Client.Data;
using Client.Net;
using Engine;
using Testing;

namespace Client.Tests.Net;

/// Requests, headers and tables as after the start, with nobody logged in.
public abstract class NetTest : Headless
{
    /// What starts and connects well is logged as an error, too.
    static readonly string[] s_usual = ["[NET_TRACK]", "[GetCPU] succeed", "RecordBuildTime", "no default!!!LocalHostPortString", "OBJ IS NULL"];

    protected NetTest()
    {
        ConfigUtil.Init();
        BinDatabase.UnInit();
        BinDatabase.Init();
        Database.Init();
        UtilUserData.Init();
        NetSocketProtocol.ClearRequest();
        Package.ClearRequestCaches();
        NetReq.Init();
    }

    protected override bool IsFailure(LogLine line) => base.IsFailure(line) && !s_usual.Any(line.Text.Contains);
}
