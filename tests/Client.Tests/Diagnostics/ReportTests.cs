using Client.Common.Timing;
using Client.Diagnostics;
using Client.Diagnostics.Crashes;
using Client.Diagnostics.Reports;
using Engine;
using Xunit;

namespace Client.Tests.Diagnostics;

public sealed class ReportTests : CollectorTest
{
    static string[] Reported => [.. Records("reports.jsonl").Select(report => $"{report["sdk_name"]}/{report["sdk_process"]}")];

    static string[] Crashes => [.. Files("crashes").Select(File.ReadAllText)];

    static void StartCrashReports() => CrashReportAgentManager.InitWithInfo([new(ReportAgentType.FirebaseCrashlytics, false)]);

    /// <summary>Reports are delivered in order, so all earlier ones have arrived before this one.</summary>
    static string[] ReportedSoFar()
    {
        Log4NetManager.LogSDKException("last", "one", "");
        PlayUntil(() => Reported.Contains("last/one"));
        return Reported[..^1];
    }

    [Fact]
    public void A_process_reports_once_in_thirty_seconds_and_not_before_the_start()
    {
        Log4NetManager.LogSDKException("ads", "early", "");
        Log4NetManager.Init();
        foreach (var (wait, process) in ((int, string)[])[(0, "load"), (10, "load"), (0, "show"), (20, "load")])
        {
            Frame(wait);
            Log4NetManager.LogSDKException("ads", process, "");
        }
        Assert.Equal(["ads/load", "ads/show", "ads/load"], ReportedSoFar());
    }

    [Fact]
    public void Scripts_report_failed_services_and_add_to_crash_reports()
    {
        Log4NetManager.Init();
        StartCrashReports();
        using var lua = new Engine.Lua.LuaEnv();
        Client.Script.Classes.AddAll(lua);
        lua.Run("ZVUtil.ReportSDKException('ads', 'load', 'why') ZVUtil.BuglyLog('crumb {0}') ZVUtil.BuglyInitParam()", "test.lua");
        CrashReportAgentManager.ReportException("title", "message", "");
        Assert.Equal(["ads/load"], ReportedSoFar());
        Assert.Contains("crumb {0}", Assert.Single(Crashes));
        Assert.Matches("Language.{1,3}english", Crashes[0]);
    }

    [Fact]
    public void The_first_matching_rule_decides_what_becomes_of_an_exception()
    {
        Log4NetManager.Init();
        Log4NetManager.UpdateLog4NetConf("""
            {"log4net_config":[{"key_word":"quiet","report":false},7,{"key_word":"advert","report":true,"sdk_name":"ads","sdk_process":"any"}]}
            """);
        (string Text, string? Stack, bool Unhandled, string? Report)[] cases =
        [
            ("An Advert failed", "", false, "ads/any"), ("failed", "at ADVERTS.Show()", false, "ads/any"),
            ("a quiet advert", "", true, null),
            ("an advert, but no exception", null, true, null), ("other", "", false, null),
            ("other", "", true, "UnhandledSDK/UnhandledProcess"),
        ];
        foreach (var (text, stack, unhandled, _) in cases)
        {
            Frame(31);
            Log4NetManager.SetNeedReportUnhandledStatus(unhandled);
            Log4NetManager.Handler(text, stack, LogKind.Error);
        }
        Assert.Equal(cases.Select(item => item.Report).OfType<string>(), ReportedSoFar());
    }

    [Fact]
    public void An_undelivered_report_is_sent_at_the_next_start_and_then_leaves_the_cache()
    {
        Collectors.Use("http://127.0.0.1:1", 1);
        LoggingConfiguration.Configure();
        Log4NetManager.Init();
        Log4NetManager.LogSDKException("ads", "load", "two\nlines and half a pair \ud83d");
        Restart();
        File.AppendAllText(DataPath("log4net.txt"), """{"type":"cut by a cra""");
        Server.Game.AddFault("status=500 reports 2");
        StartClient();
        Log4NetManager.Init();
        PlayUntil(() => Log4NetFileManager.GetCachedLog() is []);
        Assert.Equal(["ads/load"], Reported);
    }

    [Fact]
    public void A_script_error_gets_its_line_as_the_first_frame()
    {
        StartCrashReports();
        Store("ui%main%loginview", "return function()\nlocal x = nil + 1 end");
        Start();
        Run("""
            local _, text = pcall(require "ui/main/loginview")
            CrashReportAgentManager.ReportException(CrashReportAgentManager.GetLuaException(text), "Load asset: a/b c!")
            """);
        Assert.Contains("Ex.Ex_Load_asset_ab_c\nLua.Lua_loginview_Line2()\n", Assert.Single(Crashes).ReplaceLineEndings("\n"));
        Assert.StartsWith("Lua.Lua_main_Line42()", CrashReportAgentManager.GetLuaException("a:1: main.lua:42: bad\n  at X.Y()").StackTrace);
    }

    [Fact]
    public void Of_seven_exceptions_on_a_worker_six_are_reported_and_a_repeat_only_after_thirty_seconds()
    {
        StartCrashReports();
        Exception[] errors = [new IOException("WebConnectionStream"), new IOException(), new IOException(), new FormatException(),
            new TimeoutException(),
            new ArgumentException(), new KeyNotFoundException(), new InvalidDataException(), new OverflowException()];
        Loom.RunAsync(() => Array.ForEach(errors, CrashReportManager.AddException));
        Loom.WaitForJobs();
        Frames(240);
        Assert.Equal(6, Crashes.Count(text => text.Contains("Ex.Ex_catch_a_exception_in_new_thread")));
        Frame(30);
        CrashReportManager.AddException(new IOException());
        Frames(30);
        Assert.Equal(7, Crashes.Length);

        for (var i = 0; i < 20; i++) CrashReportAgentManager.ReportException("title", "newer", null);
        Assert.Equal(20, Crashes.Count(text => text.Contains("newer")));
        Assert.Equal(20, Crashes.Length);
    }
}
