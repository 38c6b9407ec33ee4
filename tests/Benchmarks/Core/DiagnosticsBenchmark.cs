using System.Buffers;
using System.Text;
using System.Text.Json;
using Benchmarks.Measuring;
using Client.App;
using Client.Common;
using Client.Common.Timing;
using Client.Data;
using Client.Diagnostics;
using Client.Diagnostics.Crashes;
using Client.Diagnostics.Statistics;
using Engine;
using Engine.Frames;
using Engine.Objects;
using Protocol.Ciphers;

namespace Benchmarks.Core;

/// <summary>What the reporting channels and the statistics cost in an idle frame, and the building of a record.</summary>
static class DiagnosticsBenchmark
{
    const string Content = "click_button:Mail/frame/letter/btn_take \"7\"";

    public static void Run()
    {
        var data = Directory.CreateTempSubdirectory("diagnostics-benchmark-");
        Host.Start(new HostOptions { DataFolder = data.FullName });
        Collectors.Use("http://127.0.0.1:1", eventPort: 1);
        ConfigUtil.Init();
        Manager.Init();
        Behaviour[] channels = [LogManager.Instance!, MonitorLogManager.Instance!, Manager.Helper.Get<UDPSenderHelper>()!,
            Manager.Helper.Get<CrashReportHelper>()!];
        Ratio.Print("1,000 idle frames with all channels and the statistics on, against off", () => Frames(channels, true),
            () => Frames(channels, false));

        var records = new RecordWriter();
        var buffer = new ArrayBufferWriter<byte>();
        using var json = new Utf8JsonWriter(buffer);
        Ratio.Print("1,000 records, against Utf8JsonWriter and the same cipher",
            () => Repeat(() => records.Write("other", Content, null, false)), () => Repeat(() => WritePlainly(json, buffer)));
        Host.Stop();
        data.Delete(recursive: true);
    }

    static void Repeat(Func<string> write)
    {
        for (var i = 0; i < 1000; i++) write();
    }

    static void Frames(Behaviour[] channels, bool isOn)
    {
        foreach (var channel in channels) channel.Enabled = isOn;
        var statistics = ProfileMgr.GetInstance();
        statistics.OpenStatistic(isOn);
        for (var i = 0; i < 1000; i++)
        {
            Clock.Advance(1.0 / 60);
            Host.RunFrame();
            statistics.UpdateTime(1 / 60f);
        }
    }

    static string WritePlainly(Utf8JsonWriter json, ArrayBufferWriter<byte> buffer)
    {
        buffer.ResetWrittenCount();
        json.Reset();
        json.WriteStartObject();
        json.WriteNumber("ksid", UtilUserData.GetKindomId());
        json.WriteNumber("active_sid", UtilUserData.GetServerId());
        json.WriteNumber("uid", UtilUserData.GetUserId());
        json.WriteNumber("aid", UtilUserData.GetAllianceId());
        json.WriteNumber("timestamp", TimerManager.GameTime);
        ReadOnlySpan<(string, string)> texts =
        [
            ("did", Util.GetAdvertiseId()), ("os", Util.GetOS()), ("device", Util.GetDevice()), ("app_id", Const.APP_ID),
            ("client_version", "1"),
            ("platform", Util.GetPlatform()), ("app_version", Host.Version), ("ip", UtilUserData.ip), ("meta_ver", "1.0.0"),
            ("cb_count", "000"),
            ("log_type", "other"), ("operate", Content),
        ];
        foreach (var (name, text) in texts) json.WriteString(name, text);
        json.WriteEndObject();
        json.Flush();
        CryptCompress.EncryptUrl(Encoding.UTF8.GetString(buffer.WrittenSpan), out var body);
        return $$"""{"headers":"{}","body":"{{body}}"}""";
    }
}
