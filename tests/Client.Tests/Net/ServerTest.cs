using Client.App;
using Client.Net;
using DevServer.Game;
using Engine;
using Engine.Devices;
using Microsoft.Extensions.Time.Testing;
using Protocol.Frames;
using Xunit;

namespace Client.Tests.Net;

/// <summary>A client and a game server in one process, over a real socket. Neither's clock moves unless the test moves it.</summary>
public abstract class ServerTest : NetTest
{
    readonly string _content = Path.Combine(Path.GetTempPath(), "server-test-" + Guid.NewGuid().ToString("N"));

    protected ServerTest()
    {
        Directory.CreateDirectory(_content + "/tables");
        Directory.CreateDirectory(_content + "/commands");
        Answers("heart_beat");
        Answers("a", "a_table");
        Answers("b", "b_table");
        Network.Reachability = Reachability.Local;
        NetSocketProtocol.Init();
        MsgManager.SetMsgToLuaCbk((_, status) => Status = status);
    }

    protected FakeTimeProvider ServerClock { get; } = new(DateTimeOffset.UtcNow);

    protected GameServer Server => field ??= GameServer.Start(0, _content, ServerClock, Log.Output.WriteLine);

    /// <summary>The last connection state reported to scripts: "2" for connected, "3" for lost.</summary>
    protected string Status { get; private set; } = "";

    /// <summary>The requests that have finished, with their error codes.</summary>
    protected List<string> Finished { get; } = [];

    /// <summary>Adds a command whose answer has these tables.</summary>
    protected void Answers(string command, params string[] tables)
    {
        File.WriteAllText($"{_content}/commands/{command}.json", $$"""{"tables":[{{string.Join(',', tables.Select(t => $"\"{t}\""))}}]}""");
        foreach (var table in tables) File.WriteAllText($"{_content}/tables/{table}.json", """{"a":1}""");
    }

    private protected NetReq Ask(string command, Action<NetReq>? then = null)
    {
        var request = new NetReq(command, (int)PackageType.CLIENT__COMMAND_REQ, 0);
        request.m_fail_callback = End;
        request.m_suc_callback = End;
        NetSocketProtocol.AddRequest(request);
        return request;

        void End(NetReq r)
        {
            Finished.Add(r.m_err_code == 0 ? command : $"{command}!{r.m_err_code}");
            then?.Invoke(r);
        }
    }

    protected void Connect()
    {
        NetSocketProtocol.Connect(false, "127.0.0.1", Server.Port);
        WaitFor(() => Status == "2");
    }

    /// <summary>Runs frames, without advancing the clock, until the condition holds.</summary>
    protected static void WaitFor(Func<bool> condition)
    {
        Assert.True(SpinWait.SpinUntil(() =>
        {
            Frame(0);
            return condition();
        }, TimeSpan.FromSeconds(10)));
    }

    protected void WaitFor(string finished)
    {
        WaitFor(() => Finished.Count >= finished.Count(c => c == ' ') + 1);
        Assert.Equal(finished, string.Join(' ', Finished));
        Finished.Clear();
    }

    public override void Dispose()
    {
        NetSocketProtocol.UnInit();
        Server.Dispose();
        base.Dispose();
        Directory.Delete(_content, true);
    }
}
