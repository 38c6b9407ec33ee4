/*
 * Joins name, process and exception text into one "service" error line.
 */
using Engine;

namespace Client.Diagnostics;

static class Log4NetManager
{
    public static void LogSDKException(string sdk_name, string sdk_process, string exception) => Log.Error("service", $"{sdk_name}, {sdk_process}: {exception}");
}
