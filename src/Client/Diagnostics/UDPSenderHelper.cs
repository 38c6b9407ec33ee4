using Engine.Objects;

namespace Client.Diagnostics;

sealed class UDPSenderHelper : Behaviour
{
    protected override void Step() => UDPSender.RealSendMessage();
}
