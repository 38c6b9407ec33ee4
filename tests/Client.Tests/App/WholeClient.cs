using Client.Net;
using Engine;
using Testing;

namespace Client.Tests.App;

/// <summary>A test that starts the client as a whole, without the server that it would ask for the player's address.</summary>
public abstract class WholeClient : Headless
{
    /// <summary>The last two are logged once in a process, by whichever test comes first.</summary>
    static readonly string[] s_usual = ["/get_ip", "[GetCPU] succeed", "RecordBuildTime"];

    /// <summary>The client's start fails what an earlier test left open, and logs that.</summary>
    protected WholeClient() => NetSocketProtocol.ClearRequest();

    protected override bool IsFailure(LogLine line) => base.IsFailure(line) && !s_usual.Any(line.Text.Contains);
}
