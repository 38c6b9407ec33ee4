using System.Globalization;
using System.Text;
using Client.Common.Files;
using Client.Common.Timing;
using Client.Data;
using Client.Net;
using Engine.Frames;
using Engine.Objects;

namespace Client.Diagnostics.Statistics;

/// <summary>
/// The performance monitor: a compact log of request times, connection events and the frame rate. It is kept in files of 100 entries, which
/// go to the game server after the login. Its times are unscaled. Main thread only.
/// </summary>
sealed class MonitorLogManager : Behaviour
{
    const string LOG_PREFIX = "[PERF_TRACK]";
    const int MAX_LOG_COUNT = 100, MAX_FILE_COUNT = 100;
    const double SEND_LOG_INTERVAL = 3, SAVE_LOG_INTERVAL = 5, FPS_CHECK_INTERVAL = 1, LOG_REQUEST_TIMEOUT_INTERVAL = 20;

    static MonitorLogManager? m_instance;

    readonly BufferFolder _files = new("monitor_log", ".tmp");
    readonly StringBuilder m_log_builder = new(4096);           // the entries since the last save
    int m_log_count;                                            // the entries of the current file, saved or not
    int _frames;
    double m_log_save_time, m_log_send_time, m_fps_check_time, m_frame_cost;

    NetReq? _upload;
    double m_log_request_time_out_time;

    /// <summary>The component, created on first use. Null while the program quits.</summary>
    public static MonitorLogManager? Instance
    {
        get
        {
            if (m_instance == null) m_instance = Singletons.Create<MonitorLogManager>();
            return m_instance;
        }
    }

    /// <summary>Does nothing: it is the use of Instance that starts the monitor.</summary>
    public void Init() { }

    /// <summary>Records an entry, unless it has no values.</summary>
    public void Log(MonitorLogType type, params object?[]? values)
    {
        if (values is { Length: > 0 }) RecordLog(type, values);
    }

    internal void RecordLog(MonitorLogType type, params object?[] values) =>
        Begin(type).AppendJoin('|', values.Select(static value => Secrets.Masked(Convert.ToString(value, CultureInfo.InvariantCulture))));

    /// <summary>Records a request that was answered or has timed out. It allocates nothing.</summary>
    internal void RecordRequest(NetReq request)
    {
        var now = TimerManager.AccUnixTime;
        Begin(request.m_is_time_out ? MonitorLogType.ReqTimedOut : MonitorLogType.NetRspSpd).Append(Secrets.Masked(request.m_command));
        foreach (var number in (ReadOnlySpan<long>)[request.m_seq_num, now / 1000, TimerManager.GameTime, now - request.m_add_time,
            now - request.m_send_time, request.m_err_code])
            m_log_builder.Append('|').Append(number);
    }

    StringBuilder Begin(MonitorLogType type) =>
        m_log_builder.Append(m_log_count++ == 0 ? LOG_PREFIX : ";").Append('[').Append((int)type).Append(']');

    protected override void Awake() => FileGuard.RunForLog(_files.FinishAll);

    protected override void Step()
    {
        var delta = Clock.UnscaledDelta;
        _frames++;
        m_frame_cost = Math.Max(m_frame_cost, delta);
        m_fps_check_time += delta;
        if (m_fps_check_time >= FPS_CHECK_INTERVAL) RecordFrameRate();
        m_log_save_time += delta;
        if (m_log_save_time >= SAVE_LOG_INTERVAL || m_log_count >= MAX_LOG_COUNT) SaveLog();
        m_log_send_time += delta;
        if (m_log_send_time >= SEND_LOG_INTERVAL) CheckSend();
    }

    protected override void OnDestroy()
    {
        SaveLog();
        _files.Close();
    }

    void RecordFrameRate()
    {
        Span<char> rate = stackalloc char[32];
        (_frames / m_fps_check_time).TryFormat(rate, out var length, "0.#", CultureInfo.InvariantCulture);
        Begin(MonitorLogType.FPS).Append(TimerManager.UnixTime).Append('|').Append(TimerManager.GameTime).Append('|')
            .Append(rate[..length]).Append('|').Append((int)(m_frame_cost * 1000));
        _frames = 0;
        m_fps_check_time = 0;
        m_frame_cost = 0;
    }

    void SaveLog()
    {
        m_log_save_time = 0;
        if (m_log_builder.Length == 0) return;
        var isSaved = FileGuard.RunForLog(() => _files.Append(m_log_builder.ToString())) == 0;
        m_log_builder.Clear();
        if (isSaved && m_log_count < MAX_LOG_COUNT) return;
        m_log_count = 0;                        // after a failure too, since the next file must begin with the prefix
        FileGuard.RunForLog(() =>
        {
            _files.Finish();
            KeepNewest();                       // lost connections fill many files while no server answers, and nothing is sent then
        });
    }

    /// <summary>Deletes the oldest finished files if there are too many, and returns the others, oldest first.</summary>
    string[] KeepNewest()
    {
        var files = _files.ListFinished();
        var surplus = Math.Max(0, files.Length - MAX_FILE_COUNT);
        foreach (var old in files[..surplus]) File.Delete(old);
        return files[surplus..];
    }

    void CheckSend()
    {
        m_log_send_time = 0;
        if (_upload != null)
        {
            if (Clock.RealTime >= m_log_request_time_out_time) _upload = null;
        }
        else if (BinDatabase.LoginOver) FileGuard.RunForLog(SendOldest);
    }

    void SendOldest()
    {
        if (KeepNewest() is not [var file, ..]) return;
        var request = LogUtil.MakeRequest(File.ReadAllText(file));
        request.m_suc_callback = TakeAnswer;
        request.m_fail_callback = TakeAnswer;
        _upload = request;
        m_log_request_time_out_time = Clock.RealTime + LOG_REQUEST_TIMEOUT_INTERVAL;
        NetSocketProtocol.AddRequest(request);

        void TakeAnswer(NetReq answered)
        {
            if (answered != _upload) return;    // it was given up
            _upload = null;
            if (answered.m_err_code == 0) FileGuard.RunForLog(() => File.Delete(file));
        }
    }
}
