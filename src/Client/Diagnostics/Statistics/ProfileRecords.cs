using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Client.Diagnostics.Statistics;

/// <summary>The statistics' records as JSON. Names and order of the members are those that the collector reads.</summary>
static partial class ProfileRecords
{
    [JsonSourceGenerationOptions(Converters = [typeof(PointedFloat)])]
    [JsonSerializable(typeof(ProfileInfo)), JsonSerializable(typeof(ProtoPkgInfo)), JsonSerializable(typeof(LoadingInfo))]
    internal sealed partial class RecordJson : JsonSerializerContext;

    internal sealed record ProfileInfo(VersionInfo version, ClientInfo client, PerformanceData_Common perf_common, PerformanceData perf,
        NetData net, CrashData crash, OtherData other);

    internal sealed record ProtoPkgInfo(VersionInfo version, ClientInfo client, ProtoData[] proto);

    internal sealed record LoadingInfo(VersionInfo version, LoadingData startInfo);

    /// <param name="index">The report's number in this run, from 1.</param>
    /// <param name="utcTime">The ticks of the run's first report.</param>
    internal sealed record VersionInfo(int reportVersion, int protoVer, int index, long utcTime);

    internal sealed record ClientInfo(string? ModelName, int screenW, int screenH, int deviceLv, string? mapType);

    /// <summary>Sizes are in MB, times in seconds. The errCode is 2 while the player counts as absent.</summary>
    internal sealed record PerformanceData_Common(
        float mem, int totalMem, int luaMem, int MonoUseSize, int MonoAllSize, int EngineUseSize, int EngineAllSize, float temperature,
        int errCode, int reloadCount, int maxReqQueueCount, int noOperaTime, int bgTime, int BatteryVal, int BatteryStatus,
        int LowPowerEnabled);

    internal sealed record PerformanceData(int targetFrame, int refreshRate, float fpsAvg, float fpsVar, int spikeSmall, int spikeLarge,
        int spikeSmall_UWA, int spikeLarge_UWA);

    /// <summary>The wifiRate is in percent of the connected frames, ackAvg in milliseconds, and the flows in bytes.</summary>
    internal sealed record NetData(int wifiRate, int ackAvg, int spikeCnt, int inFlow, int outFlow);

    /// <summary>The number of logged exceptions.</summary>
    internal sealed record CrashData(int cnt);

    /// <summary>The number of other logged errors.</summary>
    internal sealed record OtherData(int errCnt);

    internal sealed record LoadingData(int deviceLv, int launchTime, int loadingTime);

    /// <summary>One command or table in a report window.</summary>
    internal sealed class ProtoData(string name)
    {
        internal int SendRecvCount;
        internal float totalDelay;

        public string cmd => name;

        /// <summary>The average delay in milliseconds.</summary>
        public int ack { get; set; }

        /// <summary>The number of time-outs.</summary>
        public int isTimeOut { get; set; }

        /// <summary>The number of received tables; size has their bytes.</summary>
        public int count { get; set; }
        public int size { get; set; }

        internal void Reset()
        {
            totalDelay = 0;
            SendRecvCount = 0;
            ack = 0;
            isTimeOut = 0;
            count = 0;
            size = 0;
        }
    }

    /// <summary>Writes whole numbers as "60.0", so that the collector sees one type for a member.</summary>
    internal sealed class PointedFloat : JsonConverter<float>
    {
        public override float Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => reader.GetSingle();

        public override void Write(Utf8JsonWriter writer, float value, JsonSerializerOptions options) =>
            writer.WriteRawValue(value.ToString("0.0######", CultureInfo.InvariantCulture));
    }
}
