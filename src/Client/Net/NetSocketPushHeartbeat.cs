using Protocol.Frames;

namespace Client.Net;

/// <summary>The heartbeat of the push channel.</summary>
sealed class NetSocketPushHeartbeat : NetSocketHeartbeat
{
    protected override NetReq NewRequest() => new("heart_beat_push", (int)PackageType.CLIENT__PUSH_HEARTBEAT_REQ, 10001);
}
