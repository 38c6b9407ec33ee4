using Client.App;
using Client.Data;
using Client.Net;
using Engine;
using Testing;
using ZV.NetSelection;

namespace Client.Tests.Net;

/// <summary>Requests, headers and tables as after the start, with nobody logged in.</summary>
public abstract class NetTest : Headless
{
    /// <summary>What starts and connects well is logged as an error, too.</summary>
    static readonly string[] s_usual = ["[NET_TRACK]", "[GetCPU] succeed", "RecordBuildTime", "no default!!!LocalHostPortString", "OBJ IS NULL"];

    protected NetTest()
    {
        ConfigUtil.Init();
        BinDatabase.UnInit();
        BinDatabase.Init();
        Database.Init();
        UtilUserData.Init();
        UtilUserData.LoginTime = 0;
        NetSocketProtocol.ClearRequest();
        Package.ClearRequestCaches();
        NetReq.Init();
        NetSelectionMgr.m_result_obj = null;
    }

    protected override bool IsFailure(LogLine line) => base.IsFailure(line) && !s_usual.Any(line.Text.Contains);
}
