using System.Collections;
using System.Diagnostics;
using System.Text;
using Client.App;
using Client.Common.Json;
using Client.Common.Timing;
using Client.Data;
using Client.Diagnostics;
using Client.Diagnostics.Crashes;
using Client.Diagnostics.Overlays;
using Client.Net.Http;
using Client.Script;
using Engine;
using Engine.Inputs;
using Engine.Lua;
using Engine.Objects;
using Engine.Routines;
using Engine.UI.Immediate;
using Engine.Web;

namespace Samples;

/// <summary>
/// Starts the real client, writes to every channel, and shows what arrives at the collectors, also after they have been down.
/// </summary>
sealed class DiagnosticsShow : WindowShow
{
    const string Password = "river-secret", Behaviours = "behaviour.jsonl";

    static readonly string[] s_files = [Behaviours, "reports.jsonl", "events.log", "operate.log", "monitor.log"];
    static readonly GuiStyle s_heading = new(new Color(0.96f, 0.73f, 0.26f)), s_line = new(Color.White, 14);
    static readonly Color s_panel = new(0.11f, 0.17f, 0.23f, 0.95f);

    readonly string _mark = "run-" + Guid.NewGuid().ToString("N")[..8];
    readonly List<(string Name, string Text)> _tails = [];
    readonly List<Behaviour> _overlays = [];
    Rect _choices = new(16, 400, 232, 334), _collected = new(264, 400, 1054, 334);
    string _status = "";
    bool _hasLeaked;

    /// <summary>The collectors' folder; null for the usual one.</summary>
    public static string? Collected { get; set; }

    static string Folder => Collected ?? Path.Combine(Folders.Data, "collected");

    protected override void Hear(string key)
    {
        if (key != "system:game_load") return;
        ConfigUtil.ModifyField(ConfigType.PrivacyNotify, new JSONObject(true));
        StartRoutine(Play());
    }

    protected override void TellLog(LogLine line) => _hasLeaked |= (line.Text + line.Stack).Contains(Password);

    protected override IEnumerator Play()
    {
        yield return Wait.Until(() => BinDatabase.LoginOver);
        if (_overlays.Count == 0) ShowOverlays();

        LuaManager.GetLuaFunction("WriteRecords")!.Call(_mark, Password);
        UDPSender.sendMessage($"{_mark} password={Password}");
        RaiseErrors();
        foreach (var kind in (string[])["immediate", "buffered", "library"])
            yield return UntilCollected(() => Read(Behaviours).Contains($"{kind} {_mark}"), $"the {kind} record has arrived");
        foreach (var file in s_files[1..]) yield return UntilCollected(() => Read(file).Contains(_mark), $"{file} has this run's mark");
        yield return UntilCollected(() => ReadAll(CrashFiles.Folder).Count(text => text.Contains(_mark)) == 2,
            "both errors have left a crash file");
        MsgManager.Broadcast("Error:action_close", []);         // the panel covers the button of the script error's box

        yield return SetFaults("status=500 access 1000");
        Tell("The collector answers 500");
        LogManager.CBLog(CB_LOG_TYPE.OTHER, "late " + _mark, null, immediate: false, only_did: false);
        yield return Wait.RealSeconds(16);
        Check(!Read(Behaviours).Contains("late " + _mark) && ReadAll(Path.Combine(Folders.Data, "log_new_memory")).Any(),
            "the record waits in its file");
        yield return SetFaults("");
        yield return UntilCollected(() => Read(Behaviours).Contains("late " + _mark), "the waiting record has arrived afterwards");
        yield return UntilCollected(() => Read(Behaviours).Contains("fpsAvg"), "the statistics have arrived");

        Check(!_hasLeaked && !ReadAll(Folder).Concat(ReadAll(CrashFiles.Folder)).Any(text => text.Contains(Password)),
            "the password is in no log");
        Sample.End();
    }

    void RaiseErrors()
    {
        try
        {
            LuaManager.GetLuaFunction("RaiseError")!.Call(_mark, Password);
        }
        catch (LuaException e)
        {
            Log.Error("sample", "The script failed, as it should", e);
        }
        Loom.RunAsync(() => CrashReportManager.AddException(new TimeoutException($"{_mark} on a worker, password={Password}")));
    }

    void ShowOverlays()
    {
        ProfilerPanel.OpenProfile = true;
        Const.PROFILE_REPORT = true;
        _overlays.AddRange(SceneObject.Add<ShowFPS>(), SceneObject.Add<GameInfo>(), SceneObject.Add<ShowNetwork>(),
            SceneObject.Add<ShowLuaMemory>(), SceneObject.Add<ShowLuaCFuncCall>(), SceneObject.Add<ProfilerPanel>());
        foreach (var overlay in _overlays[2..]) overlay.Enabled = false;            // they all draw into the same corner
        ZVUtil.SetVerifiedUserName(_mark);
        MemoryDebugger.CreateInstance();
        StartRoutine(Press(Key.End));
        if (!IsHeadless) StartRoutine(ReadTails());
    }

    protected override void OnGui()
    {
        if (_overlays.Count == 0) return;
        _choices = Gui.BeginWindow(_choices, "Overlays", s_panel);
        for (var i = 0; i < _overlays.Count; i++)
            _overlays[i].Enabled = Gui.Toggle(new Rect(16, 16 + i * 36, 200, 28), _overlays[i].Enabled, _overlays[i].GetType().Name);
        Gui.Label(new Rect(16, 240, 200, 48), "End: the memory panel", s_line);
        Gui.EndWindow();

        _collected = Gui.BeginWindow(_collected, _status, s_panel);
        foreach (var (name, text) in _tails)
        {
            Gui.StackedLabel(name, s_heading);
            Gui.StackedLabel(text, s_line);
        }
        Gui.EndWindow();
    }

    /// <summary>Keeps the ends of each file's last two lines, because their beginnings are all alike.</summary>
    IEnumerator ReadTails()
    {
        const int Width = 128;
        while (true)
        {
            _tails.Clear();
            foreach (var file in s_files)
            {
                var lines = Read(file).Split('\n', StringSplitOptions.RemoveEmptyEntries).TakeLast(2);
                _tails.Add((file, string.Join('\n', lines.Select(line => line.Length > Width ? "…" + line[^Width..] : line))));
            }
            yield return Wait.RealSeconds(0.5);
        }
    }

    /// <summary>The limit is in the machine's time: the collectors don't follow a headless run's clock.</summary>
    IEnumerator UntilCollected(Func<bool> holds, string claim)
    {
        for (var waited = Stopwatch.StartNew(); !holds() && waited.Elapsed.TotalSeconds < 60;) yield return Wait.RealSeconds(0.25);
        Check(holds(), claim);
        if (holds()) Tell("Checked: " + claim);
    }

    void Tell(string status)
    {
        _status = status;
        News.Tell(status);
    }

    static WebRequest SetFaults(string lines) =>
        WebRequest.Post(new Uri(new Uri(NetHttp.s_ip_url), "/faults").AbsoluteUri, Encoding.UTF8.GetBytes(lines));

    static IEnumerable<string> ReadAll(string folder) => Directory.Exists(folder) ? Directory.GetFiles(folder).Select(Read) : [];

    /// <summary>Reads a file that may be open for writing. A plain name means a collector's file.</summary>
    static string Read(string file)
    {
        var path = Path.Combine(Folder, file);
        if (!File.Exists(path)) return "";
        using var reader = new StreamReader(File.Open(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete));
        return reader.ReadToEnd();
    }
}
