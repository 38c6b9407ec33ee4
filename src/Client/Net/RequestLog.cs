using System.Text.RegularExpressions;
using Client.Diagnostics;
using Engine.Frames;

namespace Client.Net;

/// <summary>Logs the JSON that goes out, without the secrets in it.</summary>
static partial class RequestLog
{
    public static void Warn(NetReq request, string kind, string json) =>
        Warn($"[NetParam ToUrl]:{request.m_command}:{request.m_seq_num}:{Clock.RealTime} \n{kind}", json);

    public static void Warn(string start, string json)
    {
        if (!Debuger.s_logwarning_close) Debuger.LogWarning(start + Masked(json));
    }

    public static string Masked(string json) => Secret().Replace(json, "$1$2\"***$2\"");

    /// <summary>
    /// The value of a member named like a password, also in JSON inside of a text, where quotes have backslashes.
    /// Nobody looks for the end of a list or an object: what comes after it isn't shown either.
    /// </summary>
    [GeneratedRegex("""((?:passw(?:or)?d|login_flag)[^"\\]*(\\*)":)\s*(?:\2".*?(?<!\\)\2"|[{\[].*|[^",}\]]+)""", RegexOptions.IgnoreCase | RegexOptions.Singleline)]
    private static partial Regex Secret();
}
