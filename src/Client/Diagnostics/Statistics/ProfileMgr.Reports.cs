using System.Text;
using System.Text.Json;
using Client.Common;
using Client.Diagnostics.Reports;
using Client.Net;
using Client.Script;
using Engine;
using Engine.Devices;
using Engine.Web;
using static Client.Diagnostics.Statistics.ProfileRecords;

namespace Client.Diagnostics.Statistics;

// The records that the statistics send.
sealed partial class ProfileMgr
{
    const int protoVersion = 1, ProtoBatch = 50, AbsentCode = 2;

    /// <summary>The numbers are the keys of the device's record. The first three are for another platform.</summary>
    enum eSystemInfo
    {
        Device_generation, Device_lowPowerModeEnabled, Device_wantsSoftwareDimming,
        SystemInfo_npotSupport, SystemInfo_supportsInstancing, SystemInfo_supportsComputeShaders, SystemInfo_deviceModel = 8,
        SystemInfo_systemMemorySize = 10, SystemInfo_processorFrequency, SystemInfo_processorType, SystemInfo_operatingSystem,
        SystemInfo_graphicsDeviceName = 15, SystemInfo_hasHiddenSurfaceRemovalOnGPU, SystemInfo_graphicsDeviceType,
        SystemInfo_graphicsDeviceVersion,
        SystemInfo_supportsSparseTextures, SystemInfo_SupportASTC4x4, System_IntPtrSize, SystemInfo_copyTextureSupport, SystemInfo_cpuName,
    }

    int reportIndex;
    long startReportTime;

    /// <summary>Sends the device's record and, unless this start has downloaded anything, the loading time in seconds.</summary>
    public void ReportLoadTime(float loadingTime)
    {
        if (!isStart || isPause) return;
        ReportSystemInfo();
        if (isDownloadRes) return;
        var record = new LoadingInfo(new VersionInfo(reportVersion, 0, 0, 0),
            new LoadingData(_client.deviceLv, 0, (int)Math.Round(loadingTime * 1000.0)));
        SendCbLog(LOG4Net_CB_TYPE.PERFORMANCESTARTINFO, JsonSerializer.Serialize(record, RecordJson.Default.LoadingInfo));
    }

    /// <summary>Sends the device's record, also while the statistics are off.</summary>
    public void ReportSystemInfo()
    {
        (eSystemInfo Key, object Value)[] facts =
        [
            (eSystemInfo.SystemInfo_npotSupport, "Full"),
            (eSystemInfo.SystemInfo_supportsInstancing, DeviceFacts.DrawsInstances),
            (eSystemInfo.SystemInfo_supportsComputeShaders, false),
            (eSystemInfo.SystemInfo_deviceModel, DeviceFacts.Model),
            (eSystemInfo.SystemInfo_systemMemorySize, DeviceFacts.SystemMemory),
            (eSystemInfo.SystemInfo_processorFrequency, DeviceFacts.ProcessorFrequency),
            (eSystemInfo.SystemInfo_processorType, DeviceFacts.ProcessorType),
            (eSystemInfo.SystemInfo_operatingSystem, DeviceFacts.SystemName),
            (eSystemInfo.SystemInfo_graphicsDeviceName, DeviceFacts.GpuName),
            (eSystemInfo.SystemInfo_hasHiddenSurfaceRemovalOnGPU, DeviceFacts.RemovesHiddenSurfaces),
            (eSystemInfo.SystemInfo_graphicsDeviceType, "OpenGLCore"),
            (eSystemInfo.SystemInfo_graphicsDeviceVersion, DeviceFacts.GpuVersion),
            (eSystemInfo.SystemInfo_supportsSparseTextures, false),
            (eSystemInfo.SystemInfo_SupportASTC4x4, DeviceFacts.ReadsAstc),
            (eSystemInfo.System_IntPtrSize, Environment.Is64BitProcess),
            (eSystemInfo.SystemInfo_copyTextureSupport, DeviceFacts.TextureCopies.Replace("RenderTexture", "RT")),
            (eSystemInfo.SystemInfo_cpuName, Util.GetCPU()),
        ];
        var json = new StringBuilder("{", 1024);
        ZVUtil.AddJsonInt(json, "version", reportVersion);
        RecordWriter.Text(json, "-1", typeof(Host).Assembly.GetName().Version?.ToString(3));
        RecordWriter.Text(json, "deviceLv", $"{_client.deviceLv}");
        foreach (var (key, value) in facts)
        {
            var text = value switch
            {
                true => "1",
                false => "0",
                _ => $"{value}",
            };
            RecordWriter.Text(json, $"{(int)key}", text);
        }
        json[^1] = '}';
        SendCbLog(LOG4Net_CB_TYPE.SYSTEMINFO, json.ToString());
    }

    /// <summary>Ends the report window of one target frame rate. The counts that all rates share start anew too.</summary>
    void Report(Performance_Stator stator)
    {
        var exceptions = Interlocked.Exchange(ref _exceptionCount, 0);
        var errors = Interlocked.Exchange(ref _errorCount, 0);
        if (stator.duration >= minReportDuration)
        {
            if (reportIndex++ == 0) startReportTime = DateTime.UtcNow.Ticks;
            var version = new VersionInfo(reportVersion, protoVersion, reportIndex, startReportTime);
            var record = new ProfileInfo(version, _client, DeviceState(stator), FrameFigures(stator), TakeNetFigures(),
                new CrashData(exceptions), new OtherData(errors));
            SendCbLog(LOG4Net_CB_TYPE.PERFORMANCEDATA, JsonSerializer.Serialize(record, RecordJson.Default.ProfileInfo));
            foreach (var batch in protoDic.Values.Where(static entry => entry.count != 0 || entry.SendRecvCount != 0).Chunk(ProtoBatch))
                SendCbLog(LOG4Net_CB_TYPE.PERFORMANCEDATA,
                    JsonSerializer.Serialize(new ProtoPkgInfo(version, _client, batch), RecordJson.Default.ProtoPkgInfo));
        }
        foreach (var entry in protoDic.Values) entry.Reset();
        totalProtoAckTime = 0;
        NoOperaTime = 0;
        recentAvgAckTime = 0;
        netSpkieCount = 0;
        wifiConnectTime = 0;
        carrierConnectTime = 0;
        totalProtoCount = 0;
        lowPowerState = 0;
        stator.Reset();
    }

    PerformanceData_Common DeviceState(Performance_Stator stator)
    {
        var battery = Host.Window.Battery;
        return new PerformanceData_Common(
            GetMemKB() / 1024f, DeviceFacts.SystemMemory, LuaManager.GetLuaMem() / 1024,
            (int)(MemoryUse.HeapInUse >> 20), (int)(MemoryUse.HeapSize >> 20), (int)(MemoryUse.Allocated >> 20),
            (int)(MemoryUse.Reserved >> 20),
            GetTemperature(), isInNoOperaStatus ? AbsentCode : 0, reloadCount, NetReqQueue.GetAndClearMaxCount(),
            (int)NoOperaTime, (int)stator.bgTime, battery.Percent, (int)battery.Status, lowPowerState);
    }

    static PerformanceData FrameFigures(Performance_Stator stator)
    {
        var spikes = stator.spike_stator;
        return new PerformanceData(stator.TargetFrameRate, Host.Window.RefreshRate, stator.averageFPS, stator.Variance,
            spikes.spikeSmallCount, spikes.spikeLargeCount, spikes.spikeSmallCount_UWA, spikes.spikeLargeCount_UWA);
    }

    NetData TakeNetFigures()
    {
        var connected = wifiConnectTime + carrierConnectTime;
        var sent = Traffic.Sent;
        var received = Traffic.Received;

        // Frames go on while the program is minimised, so a report can be due in the background.
        var (inFlow, outFlow) = isInBackGround
            ? (recordRxBytes, recordTxBytes)
            : (received + recordRxBytes - lastRxBytes, sent + recordTxBytes - lastTxBytes);
        lastRxBytes = received;
        lastTxBytes = sent;
        recordRxBytes = 0;
        recordTxBytes = 0;
        return new NetData(connected == 0 ? 100 : (int)Math.Round(100.0 * wifiConnectTime / connected),
            totalProtoCount == 0 ? 0 : (int)Math.Round(totalProtoAckTime / totalProtoCount), netSpkieCount, (int)inFlow, (int)outFlow);
    }

    void SendCbLog(LOG4Net_CB_TYPE type, string json)
    {
        var name = type == LOG4Net_CB_TYPE.PERFORMANCESTARTINFO ? "performanceStartInfo" : type.ToString().ToLowerInvariant();
        if (useLog4) Log4NetManager.CBLog4Net(type, json, null, immediate: false, only_did: false);
        else LogManager.CBLog(name, json, null, immediate: false, only_did: false);
    }
}
