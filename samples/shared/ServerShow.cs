using System.Collections;
using System.Net;
using Client.App;
using Client.Common;
using Client.Net;
using Client.Script;
using Engine;
using Engine.Content;
using Engine.Frames;
using Engine.Lua;
using Engine.Objects;
using Engine.Routines;

namespace Samples;

/// <summary>Runs a script against the game server once the client has started, and tells what it prints.</summary>
sealed class ServerShow : GameShow
{
    const double LongestRun = 60;                // seconds

    static ServerShow? s_current;

    LuaEnv? _lua;

    /// <summary>Its path in the resources.</summary>
    [Setting] public string Script { get; set; } = "";

    protected override void Awake()
    {
        s_current = this;
        base.Awake();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _lua?.Dispose();
        PlainSocket.Close();
    }

    protected override IEnumerator Play()
    {
        yield return null;
        if (!Const.IsLocalHostDebugModel)
        {
            News.Tell("This scene needs a game server: ./run.sh starts one");
            Finish();
            yield break;
        }
        Clock.FollowRealTime();
        StartRoutine(GiveUp());
        _lua = new LuaEnv();
        Classes.AddAll(_lua);
        ServerShowClasses.AddTo(_lua);
        _lua.Run(BuiltIn.Load<TextAsset>(Script)!.Bytes, Script + ".lua");
    }

    static IEnumerator GiveUp()
    {
        yield return Wait.RealSeconds(LongestRun);
        Log.Error("scene", $"The script isn't done after {LongestRun} seconds");
        Sample.End(hasFailed: true);
    }

    // ---- for the script

    /// <summary>Sends the request over a socket of its own, and stores the tables of the answer.</summary>
    public static void Exchange(NetReq request) => PlainSocket.Exchange(request, Const.s_local_debug_host, Const.s_local_debug_port);

    /// <summary>Calls back in the first frame in which the condition holds.</summary>
    public static void When(Func<bool> condition, Callback then)
    {
        IEnumerator Waiting()
        {
            yield return Wait.Until(condition);
            then();
        }
        s_current!.StartRoutine(Waiting());
    }

    /// <summary>Runs both stages of the asset update, then calls back. The answer to "init" must have come.</summary>
    public static void UpdateAssets(Callback then)
    {
        IEnumerator Updating()
        {
            yield return AssetUpdate.Stages();
            then();
        }
        s_current!.StartRoutine(Updating());
    }

    /// <summary>The port of an end point that takes its time.</summary>
    public static int OpenSlowEndPoint() => SlowEndPoint.Open(IPAddress.Loopback);

    /// <summary>A window stays open.</summary>
    public static void Finish()
    {
        Sample.End();
    }
}
