/*
 * Runs two stages in one routine, Show(). First each file is hashed on a worker, and the results
 * come back to the main thread through Loom. Then the server's clock is set, the timers and the
 * marker's event are registered, and each second the texts are rewritten and a label may be added.
 * Step() drives the marker's event, while the timers follow TimerManager's clock.
 */
using System.Collections;
using System.Numerics;
using System.Security.Cryptography;
using Client.Common.Containers;
using Client.Common.Timing;
using Engine.Frames;
using Engine.Objects;
using Engine.Routines;
using Engine.UI.Layout;
using Engine.UI.Texts;
using ZorvGame;

namespace Samples;

/// <summary>
/// Lets workers hash files, then follows the server's clock for some seconds: timers, a timed event that moves a marker,
/// and a pool of labels. Tells what happens; without a window, the program ends after it.
/// </summary>
sealed class ClockShow : Behaviour
{
    const long Start = 1_700_000_000;
    const int Seconds = 10, MarkerSteps = 6;

    static readonly (string Name, long Due)[] s_timers = [("first", Start + 3), ("guarded", Start + 4), ("last", Start + 8)];

    readonly CTimeEventMgr _events = new();
    /// <summary>
    /// Holds seven labels; one more pushes out the label used longest ago, which HandleRemove then
    /// destroys.
    /// </summary>
    readonly ObjectPool<int, SceneObject> _labels = new(7);
    readonly HashSet<string> _fired = [];
    int _markerSteps;

    [Setting] public Text ServerTime { get; set; } = null!;
    [Setting] public Text Countdowns { get; set; } = null!;
    [Setting] public NewsText News { get; set; } = null!;
    [Setting] public RectTransform Marker { get; set; } = null!;

    /// <summary>Inactive; copied for each label.</summary>
    [Setting] public RectTransform Label { get; set; } = null!;

    protected override void FirstStep()
    {
        _labels.HandleRemove = (number, label) =>
        {
            News.Tell($"Label {number} goes: it was used longest ago");
            label.Destroy();
        };
        // Comes before Show(), which hands work to Loom at once.
        Loom.Initialize();
        StartRoutine(Show());
    }

    protected override void Step() => _events.Update((float)Clock.Time, (float)Clock.Delta);

    protected override void OnDestroy() => TimerManager.UnInit();

    IEnumerator Show()
    {
        var files = Directory.GetFiles(Sample.FolderOf("canvas"), "*.json", SearchOption.AllDirectories);
        var hashed = 0;
        foreach (var file in files)
        {
            // Workers never touch hashed or News: both are used only in the queued action on the
            // main thread, so the count needs no lock.
            Loom.RunAsync(() =>
            {
                var line = $"{Path.GetFileName(file)}: {Hash(file)}";
                Loom.QueueOnMainThread(() =>
                {
                    News.Tell(line);
                    hashed++;
                });
            });
        }
        yield return Wait.Until(() => hashed == files.Length);

        // This clock is set in milliseconds, while the timers and FrameGameTime count seconds. The
        // extra 500 starts it between two seconds, so second 1 comes after about half a second.
        TimerManager.SetGameTime(Start * 1000 + 500);
        TimerManager.Init();
        foreach (var (name, due) in s_timers)
            TimerManager.AddTimer(new TimerInfo(due, _ => Fire(name), TimerInfo.NoType,
                name == "guarded" ? _ => _markerSteps == MarkerSteps : null));
        // The guarded timer's condition reads _markerSteps, which this event raises, so it holds
        // only after the sixth step.
        _events.RegisterEvent(1, 0, 1, MarkerSteps, MoveMarker, null);

        for (var second = 1; second <= Seconds; second++)
        {
            yield return Wait.Until(() => TimerManager.FrameGameTime >= Start + second);
            ShowClock(TimerManager.FrameGameTime);
            // Labels 1 to 7 have filled the pool. Reading 1 leaves 2 as the one used longest ago,
            // so adding 8 removes label 2.
            if (second == 8) _ = _labels[1];            // used again, so it stays
            if (second <= 8) AddLabel(second);
        }
        Sample.End();
    }

    /// <summary>On a worker thread.</summary>
    static string Hash(string file)
    {
        // A file that can't be read gives its error's text instead of a hash, so it is still
        // counted. An exception that escaped would leave hashed short, and Show() would wait for
        // good.
        try
        {
            return Convert.ToHexStringLower(SHA256.HashData(File.ReadAllBytes(file)))[..16];
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return e.Message;
        }
    }

    void ShowClock(long now)
    {
        ServerTime.Content = CTimeEventMgr.ChangeServerTime2Data((int)now);
        Countdowns.Content = string.Join("    ", s_timers.Select(timer => $"{timer.Name}: {StateOf(timer.Name, timer.Due)}"));
        News.Tell($"{ServerTime.Content}    {Countdowns.Content}");

        string StateOf(string timer, long due)
        {
            if (_fired.Contains(timer)) return "fired";
            // At Start + 1 the first timer shows 2 s. A timer whose time has come but which hasn't
            // fired shows as due.
            return now < due ? $"{due - now} s" : "due";
        }
    }

    void Fire(string timer)
    {
        _fired.Add(timer);
        News.Tell($"The {timer} timer fires");
    }

    void MoveMarker(object? _)
    {
        Marker.AnchoredPosition += new Vector2(100, 0);
        News.Tell($"The marker makes step {++_markerSteps}");
    }

    void AddLabel(int number)
    {
        var label = Label.SceneObject.Copy(Label.Parent);
        label.Name = $"label {number}";
        label.Get<RectTransform>()!.AnchoredPosition += new Vector2((number - 1) * 150, 0);
        // The copy is still inactive here, so the search has to include inactive objects.
        label.GetBelow<Text>(activeOnly: false)!.Content = label.Name;
        label.Active = true;
        _labels.AddObject(number, label);
    }
}
