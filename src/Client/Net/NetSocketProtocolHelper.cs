using Engine.Objects;

namespace Client.Net;

/// <summary>Runs the request layer in each frame.</summary>
sealed class NetSocketProtocolHelper : Behaviour
{
    protected override void Step() => NetSocketProtocol.OnUpdate();

    protected override void OnQuit() => NetSocketProtocol.UnInit();
}
