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
    /// Matches the value of a password-like member, also in JSON nested in a string, where quotes are escaped. If the value is an array or an
    /// object, the whole rest of the text is masked.
    /// </summary>
    [GeneratedRegex("""((?:passw(?:or)?d|login_flag)[^"\\]*(\\*)":)\s*(?:\2".*?(?<!\\)\2"|[{\[].*|[^",}\]]+)""", RegexOptions.IgnoreCase | RegexOptions.Singleline)]
    private static partial Regex Secret();
}
