using Client.Common.Json;
using Client.Net;
using Engine;
using Protocol.Frames;

namespace Client.Diagnostics;

/// <summary>The operate log: texts for the game server's own log. Main thread only.</summary>
static class LogUtil
{
    const int LongestText = 102_400, TimeOutSeconds = 60, LogRequestType = 12;

    static readonly NewestQueue<string> s_waiting = new();

    /// <summary>Sends the text once, as soon as reports may leave; nobody learns whether it arrived. A long one is cut.</summary>
    public static void OperateLog(string? text)
    {
        if (text == null) return;
        text = Secrets.Masked(text);
        if (text.Length > LongestText) text = text[..(char.IsHighSurrogate(text[LongestText - 1]) ? LongestText - 1 : LongestText)];
        Log.Info("operate", text);
        s_waiting.Enqueue(text);
        SendWaiting();
    }

    internal static void SendWaiting()
    {
        while (!Collectors.MustWait && s_waiting.TryDequeue(out var text))
        {
            var request = MakeRequest(text);
            request.m_time_out = TimeOutSeconds;
            request.m_need_response = false;
            NetSocketProtocol.AddRequest(request);
        }
    }

    internal static NetReq MakeRequest(string content)
    {
        var json = new JSONObject(JSONObject.Type.OBJECT);
        json.AddField("content", JSONObject.StringJson(content));
        var request = new NetReq("operate_log", (int)PackageType.CLIENT__COMMAND_REQ, LogRequestType);
        request.AddJsonParam(json.print());
        return request;
    }
}
