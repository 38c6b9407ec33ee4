using Client.Diagnostics;
using Engine.Frames;

namespace Client.Net;

/// <summary>Logs the JSON that goes out, without the secrets in it. That counts as a warning, though nothing is wrong.</summary>
static class RequestLog
{
    public static void Warn(NetReq request, string kind, string json) =>
        Warn($"[NetParam ToUrl]:{request.m_command}:{request.m_seq_num}:{Clock.RealTime} \n{kind}", json);

    public static void Warn(string start, string json)
    {
        if (!Debuger.s_logwarning_close) Debuger.LogRoutineWarning(start + Secrets.MaskedForLog(json));
    }
}
