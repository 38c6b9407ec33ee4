using System.Collections;
using System.Text;
using Client.App;
using Client.Common.Timing;
using Client.Data;
using Client.Diagnostics;
using Client.Diagnostics.Crashes;
using Client.Diagnostics.Reports;
using Client.Diagnostics.Statistics;
using Client.Net;
using Engine;
using Engine.Frames;
using Engine.Scenes;
using Engine.Web;
using Protocol;
using Protocol.Ciphers;
using Xunit;

namespace Client.Tests.Diagnostics;

public sealed class ChannelTests : CollectorTest
{
    const string Awkward = "a \"quote\", a \\ and\na line 😀&md5str=1";
    const string Common = "ksid active_sid uid aid timestamp did os device app_id client_version platform app_version";

    static void Buffer(int from, int count)
    {
        for (var i = from; i < from + count; i++) LogManager.CBLog("test", $"{i}", null, immediate: false, only_did: false);
    }

    static void FillMonitorFile(string text)
    {
        for (var i = 0; i < 100; i++) MonitorLogManager.Instance!.Log(MonitorLogType.NetTrack, 1.5, "all", text);
    }

    [Fact]
    public void An_awkward_text_arrives_unchanged_on_every_channel_with_the_members_in_their_order()
    {
        Connect();
        UtilUserData.SetUserId(7);
        Log4NetManager.Init();
        LogManager.CBLog("now", Awkward, "{ \"b\":1,\n\"a\":[2] }", immediate: true, only_did: true);
        LogManager.CBLog("now", Awkward, "[1]", immediate: true, only_did: false);
        LogManager.CBLog(CB_LOG_TYPE.NEW_USER, Awkward, "{}", immediate: false, only_did: false);
        Loom.RunAsync(() => LogManager.CBLogProcess(7, 0, 100));
        Log4NetManager.LogSDKException(Awkward, "start", Awkward);
        UDPSender.sendMessageOnlyDeviceid(Awkward);
        MsgManager.Broadcast("system:action_send_operate_log", new Hashtable { ["log_content"] = Awkward });
        FillMonitorFile(Awkward);
        PlayUntil(() => Contents("new_user").Length == 1 && Contents("now").Length == 2 && Contents("sdk").Length == 2
            && Lines("reports.jsonl").Length == 1
            && Lines("events.log").Length == 1 && Lines("operate.log").Length == 1 && Lines("monitor.log").Length >= 100);

        var now = Records("behaviour.jsonl", "now");
        Assert.Equal([Common + " ip meta_ver cb_count log_type operate b a", Common + " ip meta_ver cb_count log_type operate"],
            now.Select(Members));
        Assert.Equal([0, 7], now.Select(record => (int)record["uid"]!));
        Assert.Equal([Awkward, Awkward, Awkward], [.. Contents("now"), .. Contents("new_user")]);
        Assert.All(Contents("sdk"), text => Assert.Equal("""{"process_id":7,"is_success":0,"fail_reason":100}""", text));
        Assert.Contains(Common + " meta_ver cb_count cb_prefix log_type cb_index operate",
            Records("behaviour.jsonl", "sdk").Select(Members));

        var report = Records("reports.jsonl")[0];
        Assert.Equal("type application version uid did platform build_time device env ip sdk_name sdk_process time exception",
            Members(report));
        Assert.Equal((Awkward, Awkward), ((string)report["sdk_name"]!, (string)report["exception"]!));

        var line = Awkward.Replace("\n", "\\n");
        Assert.EndsWith($"{line}|did={Client.Common.Util.GetDeviceId()}|appid={Const.APP_ID}", Lines("events.log")[0]);
        Assert.EndsWith(line, Lines("operate.log")[0]);
        Assert.EndsWith("[104]1.5|all|" + line, Lines("monitor.log")[50]);
        Assert.All(Files("collected"), static file => Assert.True(OperatingSystem.IsWindows()
            || File.GetUnixFileMode(file) == (UnixFileMode.UserRead | UnixFileMode.UserWrite)));

        static string Members(System.Text.Json.Nodes.JsonObject record) => string.Join(' ', record.Select(member => member.Key));
    }

    [Fact]
    public void No_form_of_a_secret_gets_out_by_any_way()
    {
        string[] forms =
        [
            """{"passwd":"hunter2"}""", """{"access_token" : "hunter2\\"}""", """{"param":"{\"nonce\":\"hunter2\"}"}""", """{"login_flag":"hunter2""",
            "https://example.org/me?fields=name&access_token=hunter2&x=1", "key " + Deployment.Current.StringKey,
            "x" + Deployment.Current.UrlSalt,
        ];
        var heard = new StringBuilder();
        void Hear(LogLine line)
        {
            lock (heard) heard.Append(line.Text).Append(line.Stack);
        }
        Log.Written += Hear;
        Allow("provoked");
        Connect();
        Log4NetManager.Init();
        CrashReportAgentManager.InitWithInfo([new(ReportAgentType.FirebaseCrashlytics, false)]);
        CrashReportAgentManager.SetCustomKey("Token", "hunter2");
        foreach (var (index, form) in forms.Index())
        {
            Log.Error("test", "provoked", new InvalidOperationException(form));
            Debuger.SaveLog(form + '\ud83d');
            LogManager.CBLog("test", form, form, immediate: index % 2 == 0, only_did: false);
            Log4NetManager.CBLog4Net(LOG4Net_CB_TYPE.SDK, form, form, true, false);
            Log4NetManager.LogSDKException("test", $"{index}", form);
            CrashReportAgentManager.PrintLog(form);
            CrashReportAgentManager.SetCustomKey($"{index}", form);
            CrashReportAgentManager.ReportException(new InvalidOperationException(form), form);
            LogUtil.OperateLog(form);
            UDPSender.sendMessage(form);
            MonitorLogManager.Instance!.Log(MonitorLogType.NetTrack, form);
        }
        FillMonitorFile("");
        PlayUntil(() => Lines("monitor.log").Length > 0
            && ((int[])[Contents("test").Length, Contents("sdk").Length, Lines("reports.jsonl").Length,
            Lines("operate.log").Length, Lines("events.log").Length]).All(count => count == forms.Length));
        Log.Written -= Hear;

        foreach (var text in Files("collected").Concat(Files("crashes")).Append(DataPath("console.log")).Select(ReadShared)
            .Append(heard.ToString()))
        {
            Assert.Contains("***", text);
            foreach (var secret in Deployment.Current.Secrets.Append("hunter2")) Assert.DoesNotContain(secret, text);
        }
    }

    [Fact]
    public void Buffered_records_outlast_a_refusal_a_stall_and_a_restart_with_a_cut_file()
    {
        BinDatabase.LoginOver = false;
        Buffer(-1, 1);
        BinDatabase.LoginOver = true;
        Server.Game.AddFault("status=500 access 2");
        Buffer(0, 103);
        Assert.Equal([(".txt", 100), (".txt_tmp", 3)],
            Files("log_new_memory").Select(file => (Path.GetExtension(file), ReadShared(file).Split("body").Length - 1)));
        var start = Clock.RealTime;
        PlayUntil(() => Contents("test").Length == 100);
        Assert.True(Clock.RealTime - start >= 10, "The file was tried three times");

        Host.Stop();
        var cut = Files("log_new_memory")[^1];
        File.WriteAllText(cut, File.ReadAllText(cut)[..^20]);
        File.WriteAllText(DataPath("log_new_memory/log_1.txt"), "");
        Restart();
        StartClient();
        Server.Game.AddFault("stall access 1");
        _ = LogManager.Instance;
        HurryUntil(() => Files("log_new_memory").Length == 0);
        Assert.True(Clock.RealTime > 180, "The stalled upload timed out, and the sender paused");
        Assert.Equal(Enumerable.Range(0, 102), Contents("test").Select(int.Parse).Distinct().Order());
    }

    [Fact]
    public void A_damaged_record_is_left_out_and_holds_up_no_other()
    {
        Buffer(0, 101);
        var file = Files("log_new_memory")[0];
        var text = File.ReadAllText(file).ToCharArray();
        text[40] = text[40] == 'A' ? 'B' : 'A';
        File.WriteAllText(file, text);

        PlayUntil(() => Files("log_new_memory").Length == 0 || Clock.RealTime > 60);
        Assert.Equal(Enumerable.Range(1, 100), Contents("test").Select(int.Parse));
    }

    [Fact]
    public void A_file_that_is_in_flight_at_a_reload_is_sent_once()
    {
        Buffer(0, 101);
        for (var reload = 0; reload < 2; reload++)
        {
            // The new component starts its first upload at once.
            Scene.Find("LogManager")!.DestroyNow();
            _ = LogManager.Instance;
            Assert.True(SpinWait.SpinUntil(() => Contents("test").Length >= 100, TimeSpan.FromMinutes(2)));
        }
        PlayUntil(() => Files("log_new_memory").Length == 0);
        Assert.Equal(Enumerable.Range(0, 101), Contents("test").Select(int.Parse));
    }

    [Fact]
    public void The_monitor_gives_up_a_forgotten_request_and_sends_its_file_again()
    {
        FillMonitorFile("kept");
        Frame();
        Frame(3);
        Assert.NotNull(NetSocketProtocol.PopWaitRequestByCommand("operate_log"));
        var forgotten = Clock.RealTime;
        Connect();

        PlayUntil(() => Lines("monitor.log").Length >= 100);
        Assert.True(Clock.RealTime - forgotten >= 20, "It waited for the answer first");
        Assert.EndsWith("kept", Lines("monitor.log")[50]);
    }

    [Fact]
    public void Overflowing_folders_are_thinned_out()
    {
        Connect();
        Buffer(0, 1);
        var record = ReadShared(Files("log_new_memory")[0]);
        Directory.CreateDirectory(DataPath("monitor_log"));
        for (var i = 100; i < 250; i++)
        {
            File.WriteAllText(DataPath($"log_new_memory/log_{i}.txt"), record);
            File.WriteAllText(DataPath($"monitor_log/log_{i}.txt"), $"[PERF_TRACK][104]{i}");
        }
        PlayUntil(() => Lines("events.log").Length > 0 && Lines("monitor.log").Length > 1);
        Assert.Contains("[LogManager]Too many cb log number:150|did=", Lines("events.log")[0]);
        Assert.InRange(Files("log_new_memory").Length, 0, 3);
        Assert.Equal(["150", "151"], Lines("monitor.log")[..2].Select(line => line[^3..]));
    }

    [Fact]
    public void The_monitor_keeps_only_the_newest_files_while_nobody_can_log_in()
    {
        BinDatabase.LoginOver = false;
        for (var file = 0; file < 102; file++)
        {
            FillMonitorFile($"{file}");
            Frame();
        }
        Assert.Equal(100, Files("monitor_log").Length);
        Assert.EndsWith("|2", ReadShared(Files("monitor_log")[0]));
    }

    [Fact]
    public void Stalled_uploads_and_reloads_end_neither_the_immediate_records_nor_the_reports()
    {
        Expect("after the reloads");
        Server.Game.AddFault("stall access 2");
        for (var reload = 1; reload <= 2; reload++)
        {
            Log4NetManager.Init();
            LogManager.CBLog("stalled", "", null, immediate: true, only_did: true);
            HurryUntil(() => Contents("stalled").Length == reload, seconds: 0);
            Log4NetManager.UnInit();
            Manager.UnInit();
            Scene.Find("LogManager")!.DestroyNow();
            UtilUserData.ip = "";
            Manager.Init();
            HurryUntil(() => UtilUserData.ip != "", seconds: 0);
        }
        Log4NetManager.Init();
        Log4NetManager.UpdateLog4NetConf("{}");
        Log4NetManager.needReportUnhandled = true;
        Log.Error("test", "after the reloads", new InvalidOperationException());
        for (var i = 0; i < 60; i++) LogManager.CBLog("next", "", null, immediate: true, only_did: true);
        Frame(61);
        PlayUntil(() => Contents("next").Length == 60 && Lines("reports.jsonl").Length == 1);
    }

    [Fact]
    public void The_collector_refuses_a_wrong_check_value_and_what_is_no_JSON()
    {
        CryptCompress.EncryptUrl("{}", out var good);
        var changed = Convert.FromBase64String(good!);
        changed[^1] ^= 1;
        foreach (var (body, status) in ((string, int)[])[(Batch(Convert.ToBase64String(changed)), 400), ("[{", 400), ("{}", 400),
            (Batch(good!), 200)])
        {
            using var request = WebRequest.Post(Collectors.Behaviour, Encoding.UTF8.GetBytes(body));
            PlayUntil(() => request.IsDone);
            Assert.Equal(status, request.Status);
        }
        Assert.Equal(["{}"], Lines("behaviour.jsonl"));

        static string Batch(string body) => $$"""[{"headers":"{}","body":"{{body}}"}]""";
    }

    [Fact]
    public void Frames_and_answered_requests_allocate_nothing_between_reports()
    {
        var statistics = ProfileMgr.GetInstance();
        var request = new NetReq("player_info", 0, 0);
        statistics.OpenStatistic(true);
        Buffer(0, 1);
        Assert.Equal(0, LeastAllocation(() =>
        {
            for (var i = 0; i < 70; i++)
            {
                Frame();
                statistics.UpdateTime(1 / 60f);
            }
            request.isDone = true;
            statistics.AddProtoData("player_info", 20, false);
        }));
    }
}
