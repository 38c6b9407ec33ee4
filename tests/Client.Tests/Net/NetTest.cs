using Client.App;
using Client.Data;
using Client.Net;
using Engine.Devices;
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

    /// <summary>Lets this computer's own addresses count as another's, so that the server behind them is reached by a network.</summary>
    protected static void PutServerElsewhere() => Network.Own = [];

    public override void Dispose()
    {
        base.Dispose();
        Network.Refresh();
    }
}
