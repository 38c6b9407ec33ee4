using Engine.Objects;

namespace Client.Net;

/// Runs the request layer in each frame.
sealed class NetSocketProtocolHelper : Behaviour
{
    protected override void Step() => NetSocketProtocol.OnUpdate();

    protected override void OnQuit() => NetSocketProtocol.UnInit();
}
