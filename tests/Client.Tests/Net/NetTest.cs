using Client.App;
using Client.Data;
using Client.Net;
using Testing;

namespace Client.Tests.Net;

/// <summary>Starts the managers that requests and tables need. Nobody is logged in.</summary>
public abstract class NetTest : Headless
{
    protected NetTest()
    {
        ConfigUtil.Init();
        BinDatabase.Init();
        Database.Init();
        UtilUserData.Init();
        NetReq.Init();
    }
}
