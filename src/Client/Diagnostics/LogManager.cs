using System.Text;
using Client.Common.Files;
using Client.Common.Timing;
using Client.Data;
using Client.Diagnostics.Reports;
using Engine;
using Engine.Objects;

namespace Client.Diagnostics;

/// <summary>
/// The behaviour log: records what client and player do, for the game's operators. Immediate records go out within a frame or two. The
/// others exist only after the login; they wait in files, which outlast a restart, until the collector has taken them.
/// </summary>
sealed partial class LogManager : Behaviour
{
    const string Channel = "behaviour";
    const int SAVE_COUNT = 100;                 // records in a file
    const int MAX_RECORD_SIZE = 10_240;         // characters in the debug cache

    /// <summary>When true, all records are immediate.</summary>
    public static bool ForceSendImmediately;
    public static SceneObject? m_manager;

    // The waiting records are static, so that they outlive the component, which a reload destroys.
    static readonly NewestQueue<string> m_waiting_send_list = new();
    static readonly BufferFolder s_files = new("log_new_memory", ".txt_tmp");
    static LogManager? m_instance;

    readonly RecordWriter _records = new();
    readonly StringBuilder m_record_cache = new();
    int m_log_count;

    /// <summary>The component, created on first use. Null while the program quits.</summary>
    public static LogManager? Instance
    {
        get
        {
            if (m_instance == null) m_instance = Singletons.Create<LogManager>();
            return m_instance;
        }
    }

    public static void Init() => ForceSendImmediately = false;

    // These three do nothing. They exist because scripts may call them.
    public static void UnInit() { }
    public static void DebugLog(string? text) { }
    public static void LocalLog(string? text) { }

    /// <inheritdoc cref="CBLog(string, string, string, bool, bool)"/>
    public static void CBLog(CB_LOG_TYPE type, string? content, string? param_content, bool immediate, bool only_did) =>
        CBLog(type.ToString().ToLowerInvariant(), content, param_content, immediate, only_did);

    /// <summary>Writes a record; without a collector, a line on the console. Thread-safe.</summary>
    /// <param name="param_content">The text of a JSON object, whose members are added to the record; or null.</param>
    /// <param name="only_did">Whether the record names only the device, and not the player.</param>
    public static void CBLog(string type, string? content, string? param_content, bool immediate, bool only_did)
    {
        if (Collectors.Behaviour == "") Log.Info(Channel, $"{type}: {content} {param_content}");
        else if (Host.IsMainThread) Instance?.AddCBLog(LOG_TYPE.DEBUG, type, content, param_content, immediate, only_did);
        else Loom.QueueOnMainThread(() => CBLog(type, content, param_content, immediate, only_did));
    }

    /// <summary>Reports a step of a process, or why it failed, on this channel and on the logging library's. Thread-safe.</summary>
    public static void CBLogProcess(int process, int success, int step)
    {
        Log.Info(Channel, $"process {process}, success {success}, step {step}");
        if (Collectors.Behaviour == "") return;
        var stepName = success == (int)SDK_LOG_SUCCESS.SUCCESS ? "step_id" : "fail_reason";
        var text = $$"""{"process_id":{{process}},"is_success":{{success}},"{{stepName}}":{{step}}}""";
        CBLog(CB_LOG_TYPE.SDK, text, null, immediate: true, only_did: false);
        Log4NetManager.CBLog4Net(LOG4Net_CB_TYPE.SDK, text, null, immediate: true, only_did: false);
    }

    public void AddCBLog(LOG_TYPE kind, string type, string? content, string? param_content, bool immediate, bool only_did)
    {
        if (Collectors.Behaviour == "") CBLog(type, content, param_content, immediate, only_did);
        else if (immediate || ForceSendImmediately)
        {
            m_waiting_send_list.Enqueue(GenCBLogString(type, content, param_content, only_did));
            StartImmediateSender();
        }
        else if (BinDatabase.LoginOver) SaveLog(GenCBLogString(type, content, param_content, only_did));
    }

    public string GenCBLogString(string type, string? content, string? param_content, bool only_did) =>
        _records.Write(type, content, param_content, only_did);

    public void InitCbLogCommonData(StringBuilder builder, bool only_did) => _records.WriteCommon(builder, only_did, withAddress: true);

    /// <summary>The path of a buffer file that is being filled; -1 means one begun now.</summary>
    public string GetTmpLogFileName(long ticks = -1) => s_files.NameFor(ticks);

    /// <summary>
    /// Makes a buffer file ready for its upload. Only the file's name counts, so that a script can rename nothing elsewhere.
    /// </summary>
    public void FinishTmpLogFile(string path) =>
        FileGuard.RunForLog(() => s_files.Finish(Path.Combine(s_files.Folder, Path.GetFileName(path))));

    // ---- a cache of debug lines, which only scripts fill and read

    public void AddDebugLog(LOG_TYPE kind, string? content)
    {
        m_record_cache.Append(GenLogString(kind, content));
        m_record_cache.Remove(0, Math.Max(0, m_record_cache.Length - MAX_RECORD_SIZE));
    }

    public string GenLogString(LOG_TYPE kind, string? content) => $"<{(int)kind}><{TimerManager.GameTime}>{Secrets.Masked(content)}\n";

    public string GetAllLog() => m_record_cache.ToString();

    void SaveLog(string record)
    {
        try
        {
            if (++m_log_count > SAVE_COUNT)
            {
                m_log_count = 1;
                s_files.Finish();
            }
            s_files.Append(record + ",");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error(Channel, "AddSaveLog Error: " + e.Message);
        }
    }

    protected override void Awake()
    {
        m_manager = SceneObject;
        StartRoutine(Sender());
        StartImmediateSender();
    }

    protected override void OnDestroy() => s_files.Close();
}
