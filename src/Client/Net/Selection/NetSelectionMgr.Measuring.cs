using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Client.Common.Timing;
using Client.Diagnostics;
using Client.Diagnostics.Crashes;
using client_netio_protocol;
using Protocol.Frames;

namespace ZV.NetSelection;

/// <summary>Measures the end points' latency on a background task.</summary>
partial class NetSelectionMgr
{
    // These times are in milliseconds. They are not constants, so that tests can shorten them.
    internal static int Pause = 1000;            // between two attempts
    internal static int LongestWait = 5000;      // timeout for a connect and for a response

    static byte[]? m_send_byte;                  // the same frame for every attempt

    public static void InitPingPackage() => m_send_byte ??= RequestFrame.Write(GetPackageRequest(), (uint)Random.Shared.Next());

    /// <summary>The milliseconds between two readings of a clock that counts seconds.</summary>
    public static float CalculateNetTime(double earlier, double later) => (float)((later - earlier) * 1000);

    public static ClientRequest GetPackageRequest() => new()
    {
        common_header = "{}",
        extra_info = "{}",
        request_list = { new RequestData { service_type = (int)PackageType.CLIENT__HEARTBEAT_REQ, cmd = "ping_network" } },
    };

    /// <summary>Starts a measurement, unless one is already running.</summary>
    internal static void StartPass()
    {
        if (!has_finish || m_result_obj == null) return;
        has_finish = false;
        InitPingPackage();
        var config = m_config;
        var started = m_result_obj.result_list;
        Task.Run(() => CheckNetWorkThread(config, started));
    }

    static async Task CheckNetWorkThread(NetSelectionConfig config, List<NetSelectionResult> started)
    {
        try
        {
            var measured = new List<(NetSelectionResult Result, bool IsReached)>();
            foreach (var candidate in started)
            {
                var result = await Measure(candidate, config.m_req_count).ConfigureAwait(false);
                measured.Add((result ?? candidate, result != null));
            }
            // Without a network, nothing is learned about the end points, and the last good one stays first.
            if (!measured.Exists(static item => item.IsReached)) return;
            Publish(started, [.. measured.OrderByDescending(static item => item.IsReached)
                .ThenBy(static item => item.Result.is_available ? item.Result.total_time : float.PositiveInfinity)
                .Select(static item => item.Result)]);
        }
        catch (Exception error)
        {
            CrashReportAgentManager.LogAndReport(error, "[NetSelection.CheckNetWorkThread] Error");
        }
        finally
        {
            has_finish = true;
        }
    }

    /// <summary>Publishes the new ranking, unless a new configuration has replaced the list since the measurement started.</summary>
    static void Publish(List<NetSelectionResult> started, List<NetSelectionResult> ranked)
    {
        var result = new NetSelectionResultObj { result_list = ranked };
        lock (index_lock)
        {
            if (m_result_obj?.result_list != started) return;
            m_result_obj = result;
            index = 0;
            s_tries = 0;
        }
        var json = SaveResultToFile(result);
        Loom.QueueOnMainThread(() => LogManager.CBLog(CB_LOG_TYPE.OTHER, json, null, immediate: true, only_did: true));
    }

    /// <summary>
    /// Measures one end point. Null if it can't be reached: then it keeps its previous times, but stands behind those that can.
    /// </summary>
    static async Task<NetSelectionResult?> Measure(NetSelectionResult candidate, int attempts)
    {
        if (await FindAddress(candidate.m_domain!).ConfigureAwait(false) is not { } address)
        {
            Debuger.LogError("[Error IPAddress]");
            return null;
        }
        try
        {
            var connecting = TimeSpan.Zero;
            var answering = TimeSpan.Zero;
            var answer = new byte[8192];
            for (var i = 0; i < attempts; i++)
            {
                using var socket = new Socket(address.AddressFamily, SocketType.Stream, ProtocolType.Tcp);
                connecting += await Time(token => socket.ConnectAsync(address, candidate.m_port, token)).ConfigureAwait(false);
                answering += await Time(async token =>
                {
                    await socket.SendAsync(m_send_byte!, token).ConfigureAwait(false);
                    if (await socket.ReceiveAsync(answer, token).ConfigureAwait(false) == 0)
                        throw new SocketException((int)SocketError.ConnectionReset);
                }).ConfigureAwait(false);
                socket.Shutdown(SocketShutdown.Both);
                await Task.Delay(Pause).ConfigureAwait(false);
            }
            return candidate with
            {
                m_socket_connect_time = (float)connecting.TotalMilliseconds,
                m_socket_send_time = (float)answering.TotalMilliseconds
            };
        }
        catch (Exception error) when (error is SocketException or OperationCanceledException or ArgumentOutOfRangeException)
        {
            return null;
        }
    }

    static async Task<IPAddress?> FindAddress(string host)
    {
        try
        {
            return (await Dns.GetHostAddressesAsync(host).ConfigureAwait(false)).FirstOrDefault();
        }
        catch (SocketException)
        {
            return null;
        }
    }

    static async Task<TimeSpan> Time(Func<CancellationToken, ValueTask> action)
    {
        using var end = new CancellationTokenSource(LongestWait);
        var start = Stopwatch.GetTimestamp();
        await action(end.Token).ConfigureAwait(false);
        return Stopwatch.GetElapsedTime(start);
    }
}
