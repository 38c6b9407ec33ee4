using System.Globalization;
using Client.Diagnostics;

namespace Client.App;

/// <summary>A game server that a developer names as HOST:PORT, in place of the environment's. Release builds ignore it.</summary>
static class LocalHost
{
    static bool s_isChosen;

    /// <summary>The address in force; empty while the environment decides.</summary>
    public static string Address =>
        Const.IsLocalHostDebugModel ? FormattableString.Invariant($"{Const.s_local_debug_host}:{Const.s_local_debug_port}") : "";

    public static bool TryParse(string text, out string host, out int port)
    {
        var colon = text.LastIndexOf(':');
        host = text[..Math.Max(colon, 0)];
        port = 0;
        return Uri.CheckHostName(host) != UriHostNameType.Unknown
            && int.TryParse(text.AsSpan(colon + 1), NumberStyles.None, CultureInfo.InvariantCulture, out port) && port is >= 1 and <= 65535;
    }

    /// <summary>
    /// Takes the choice for this run, from the command line or the start menu. An empty text means none.
    /// False, and no change, for a bad one.
    /// </summary>
    public static bool Choose(string text)
    {
        var isTaken = Use(text);
        s_isChosen |= isTaken;
        return isTaken;
    }

    /// <summary>Takes what an earlier run has stored, unless this run has a choice of its own.</summary>
    public static void UseStored()
    {
        if (!s_isChosen) Use(ConfigUtil.GetStringField(ConfigType.LocalHostPortString));
    }

    static bool Use(string text)
    {
        if (text != "")
        {
            if (!TryParse(text, out var host, out var port)) return false;
            Const.s_local_debug_host = host;
            Const.s_local_debug_port = port;
            Debuger.LogRoutineError("local_host_str:" + text);
            Debuger.LogRoutineError(FormattableString.Invariant($"set local host:{host} port:{port}"));
        }
        Const.IsLocalHostDebugModel = text != "";
        return true;
    }
}
