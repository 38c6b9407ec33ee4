using System.Diagnostics;
using System.Text;
using Client.App;
using Client.Common;
using Client.Common.Containers;
using Client.Diagnostics;
using Client.Diagnostics.Crashes;
using Client.Diagnostics.Reports;
using Engine.Frames;

namespace Client.Script;

/// <summary>Small client services for scripts, split into files by topic. This file has logging and time measurement.</summary>
static partial class ZVUtil
{
    const string Channel = "script";

    /// <summary>Called with the window and function names that scripts report through RecordView.</summary>
    public static Callback<string, string>? onRecordView;

    static readonly Dictionary<string, TimeInfo> allFunc2TimeDic = [];
    static readonly StringBuilder sb = new();

    // ---- log lines, with the real time since the start

    public static void Log(object? message) => Engine.Log.Info(Channel, Line(message));

    public static void LogWarning(object? message) => Engine.Log.Warning(Channel, Line(message));

    public static void LogError(object? message) => Engine.Log.Error(Channel, Line(message));

    static string Line(object? message) => $"{(float)Clock.RealTime}>{message}";

    // ---- records for the servers

    public static void OperateLog(string text) => LogUtil.OperateLog(text);

    public static void CBLog(string cb_type, string log, string? param_content, bool immediate, bool only_did) =>
        LogManager.CBLog(cb_type, log, param_content, immediate, only_did);

    public static void CBLogProcess(int process, int success, int step) => LogManager.CBLogProcess(process, success, step);

    public static void SetCBLogSendImmediately(bool immediately) => LogManager.ForceSendImmediately = immediately;

    public static void ReportSDKException(string sdk_name, string sdk_process, string exception) =>
        Log4NetManager.LogSDKException(sdk_name, sdk_process, exception);

    public static void BuglyLog(string text) => CrashReportAgentManager.PrintLog(text);

    public static void BuglyInitParam() =>
        CrashReportAgentManager.SetCustomKey("Language", Util.GetCurLanguageString(ConfigUtil.GetIntField(ConfigType.LanguageId)));

    /// <summary>Does nothing in any build. It exists because scripts call it.</summary>
    public static void Assert(bool condition, object? message) { }

    public static void RecordView(string winName, string funcName) => onRecordView?.Invoke(winName, funcName);

    // ---- measurements

    public static void StatisticFuncTime(string funcName, bool isStart)
    {
        var info = allFunc2TimeDic.GetOrCreate(funcName);
        var now = Stopwatch.GetElapsedTime(0).Ticks;
        if (isStart)
        {
            info.curTime = now;
            return;
        }
        info.calls++;
        if (info.curTime == 0) Engine.Log.Error(Channel, "[StatisticFuncTime]统计错误");
        else info.Add(now - info.curTime);
        info.curTime = 0;
    }

    public static Dictionary<string, TimeInfo> GetFunc2TimeDic() => allFunc2TimeDic;

    public static void PrintStatisticFuncTime()
    {
        foreach (var (name, info) in allFunc2TimeDic)
        {
            var average = info.calls == 0 ? 0 : info.totalTime / info.calls;
            sb.Clear().Append($"[函数] {name} 总耗时:{(float)info.totalTime / 10000} 调用次数:{info.calls} 单次耗时:{(float)average / 10000}");
            foreach (var cost in info.topCostTimeList) sb.Append($"\n最高耗时:{cost}");
            Engine.Log.RoutineError(Channel, sb.ToString());
        }
    }

    public static void ReleaseMemory() => GC.Collect();
}
