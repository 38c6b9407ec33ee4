using Client.Net;
using Engine;
using Testing;

namespace Client.Tests.App;

/// A test that starts the client as a whole, without the server that it would ask for the player's address.
public abstract class WholeClient : Headless
{
    /// The last two are logged once in a process, by whichever test comes first.
    static readonly string[] s_usual = ["/get_ip", "[GetCPU] succeed", "RecordBuildTime"];

    /// The client's start fails what an earlier test left open, and logs that.
    protected WholeClient() => NetSocketProtocol.ClearRequest();

    protected override bool IsFailure(LogLine line) => base.IsFailure(line) && !s_usual.Any(line.Text.Contains);
}
