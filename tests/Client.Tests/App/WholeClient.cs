using Engine;
using Testing;

namespace Client.Tests.App;

/// A test that starts the client as a whole, without the server that it would ask for the player's address.
public abstract class WholeClient : Headless
{
    protected override bool IsFailure(LogLine line) => base.IsFailure(line) && !line.Text.Contains("/get_ip", StringComparison.Ordinal);
}
