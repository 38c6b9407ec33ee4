using Client.Data;
using Protocol.Frames;

namespace Client.Net;

/// <summary>Sends a heartbeat at regular intervals. It is an ordinary request, so a missing response makes the client reconnect.</summary>
class NetSocketHeartbeat
{
    /// <summary>A last send time that makes the next heartbeat due at once.</summary>
    public const double Never = int.MinValue;

    double m_interval;
    double m_last_send_time = Never;

    public bool CanSend { get; set; }

    public void Init(double interval)
    {
        m_interval = interval;
        m_last_send_time = Never;
        CanSend = false;
    }

    /// <summary>Enables heartbeats once the player is logged in.</summary>
    public void CheckCanSendHeartBeat()
    {
        if (BinDatabase.UserId != 0 && UtilUserData.LoginTime != 0 && UtilUserData.GetLoginFlag() != "") CanSend = true;
    }

    public void UpdateLastSendTime(double time) => m_last_send_time = time;

    /// <summary>Sends a heartbeat if one is due. The time is real time in seconds.</summary>
    public void CheckSendHeartBeat(double time)
    {
        if (!CanSend || time < m_last_send_time + m_interval) return;
        m_last_send_time = time;
        NetSocketProtocol.AddRequest(NewRequest());
    }

    protected virtual NetReq NewRequest() => new("heart_beat", (int)PackageType.CLIENT__HEARTBEAT_REQ, 10000);
}
