using Client.Data;
using Protocol.Frames;

namespace Client.Net;

/// <summary>Asks the server regularly whether it is there. An ordinary request: without an answer, the client connects again.</summary>
class NetSocketHeartbeat
{
    /// <summary>Lets the next one go out at once.</summary>
    public const double Never = int.MinValue;

    double m_interval;
    double m_last_send_time = Never;

    public bool CanSend { get; set; }

    public void Init(double interval)
    {
        (m_interval, m_last_send_time) = (interval, Never);
        CanSend = false;
    }

    /// <summary>Only players who are logged in send any.</summary>
    public void CheckCanSendHeartBeat()
    {
        if (BinDatabase.UserId != 0 && UtilUserData.LoginTime != 0 && UtilUserData.GetLoginFlag() != "") CanSend = true;
    }

    public void UpdateLastSendTime(double time) => m_last_send_time = time;

    /// <summary>The time is real time.</summary>
    public void CheckSendHeartBeat(double time)
    {
        if (!CanSend || time < m_last_send_time + m_interval) return;
        m_last_send_time = time;
        NetSocketProtocol.AddRequest(NewRequest());
    }

    protected virtual NetReq NewRequest() => new("heart_beat", (int)PackageType.CLIENT__HEARTBEAT_REQ, 10000);
}
