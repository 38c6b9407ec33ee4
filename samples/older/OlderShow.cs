/*
 * Exercises the older list, icon and template loading together with a script's own channel. Play
 * loads the assets, runs the script, fills _objects from the pool and asks for the template, which
 * Drop lets fall once it is there. Step then drives the rest in each frame: it calls the script's
 * Update, moves the rows and loads icons for objects that take a new row. Along the way it gathers
 * _seen and _mostPooled, which the headless checks read at the end.
 */
using System.Collections;
using System.Numerics;
using Client.Data;
using Client.Resources.Older;
using Client.UI.Kit;
using Engine.Frames;
using Engine.Objects;
using Engine.Routines;
using Engine.UI.Texts;

namespace Samples;

/// <summary>
/// Scrolls 100 rows through a few pooled objects, each row with an icon that is downloaded on demand. A template drops in when its
/// bundle has arrived, and a script talks to the game server over a channel of its own.
/// </summary>
sealed class OlderShow : WindowShow
{
    const int Rows = 100, RowObjects = 10, Pitch = 72;
    const float RowsPerSecond = 5, DropHeight = 60, DropTime = 0.5f;

    readonly ObjInstantian _pool = new();
    readonly HashSet<string> _seen = [];
    readonly int[] _shown = new int[RowObjects];            // the row that each object stands for, from 1
    List<Transform> _objects = [];
    /// <summary>
    /// Null until Play has run the script, so Step and OnDestroy test it first.
    /// </summary>
    Action? _updateChannel;
    float _scrolled;                                        // rows
    int _mostPooled;

    [Setting] public Transform List { get; set; } = null!;
    [Setting] public Transform Stage { get; set; } = null!;
    [Setting] public Text Counter { get; set; } = null!;

    protected override IEnumerator Play()
    {
        yield return AssetUpdate.Run();
        BinDatabase.LoginOver = true;
        RunScript("older");
        _updateChannel = Script<Action>("Update");
        _pool.Init(List, Pitch, 0, 1, force_bouns: true);
        // The pool needn't place the objects, since Step sets their positions in each frame.
        _objects = _pool.Instantiate(RowObjects, re_pos: false);
        PrefabCtrl.LoadPrefab(Stage, "effects/medal", medal => StartRoutine(Drop(medal.Transform)));
        if (!IsHeadless) yield break;

        var isAnsweredAgain = Script<Func<bool>>("IsAnsweredAgain");
        var end = Environment.TickCount64 + 60_000;           // the channel takes real time, whatever the clock does
        // The count must pass 100, so the hundred icons need one more texture, such as the picture
        // shown while waiting. After a timeout the checks below tell which part is missing.
        yield return Wait.Until(() => (_seen.Count > Rows && isAnsweredAgain()) || Environment.TickCount64 > end);
        Check(_seen.Count > Rows, "every row has shown its icon");
        Check(_mostPooled == 70, "the icons in memory rose to 70 and no further");
        Check(_pool.GetItemCount() == RowObjects, "the list reused its objects");
        Check(Stage.Find("medal") != null, "the template has arrived");
        Check(isAnsweredAgain(), "the channel worked again after it was lost");
        Sample.End();
    }

    static IEnumerator Drop(Transform item)
    {
        // Squaring makes the fall fast at first and gentle at the end: from 60, the item is at 15
        // after half the time.
        for (var left = 1f; left > 0; left -= (float)Clock.Delta / DropTime)
        {
            item.LocalPosition = new Vector3(0, DropHeight * left * left, 0);
            yield return null;
        }
        // The loop ends without drawing the last position, so the item is set exactly to rest
        // here.
        item.LocalPosition = Vector3.Zero;
    }

    protected override void Step()
    {
        _updateChannel?.Invoke();
        if (_objects.Count == 0) return;
        _scrolled += RowsPerSecond * (float)Clock.Delta;
        // Ten successive rows always fall on ten different objects. At 12.3, rows 12 to 21 use
        // objects 2 to 9, then 0 and 1, and row 12 lies at (12.3 - 12 - 0.5) * 72 = -14.4.
        for (var row = (int)_scrolled; row < (int)_scrolled + RowObjects; row++)
        {
            var item = _objects[row % RowObjects];
            item.LocalPosition = new Vector3(0, (_scrolled - row - 0.5f) * Pitch, 0);
            var icon = item.Find("icon")!;
            if (icon.Get<KitTexture>()!.Texture is { } texture) _seen.Add(texture.Name);
            // The row grows without end while the number wraps: row 99 is number 100, and row 100
            // is number 1 again.
            var number = row % Rows + 1;
            // Label and icon change only when the object takes another row, or each frame would
            // load ten icons. The array starts at 0, which is no row's number, so the first pass
            // fills every object.
            if (_shown[row % RowObjects] == number) continue;
            _shown[row % RowObjects] = number;
            item.Find("label")!.Get<KitLabel>()!.Content = $"Coat of arms {number}";
            ResourceManager.LoadIcon(icon, $"arms{number}", "waiting", false);
            Counter.Content = $"{IconCtrl.PooledCount} icons in memory, {Rows} rows on {RowObjects} objects";
        }
        _mostPooled = Math.Max(_mostPooled, IconCtrl.PooledCount);
    }

    protected override void OnDestroy()
    {
        // If the object goes before Play has fetched Update, the script isn't asked to close
        // anything.
        if (_updateChannel != null) Script<Action>("Close")();
        base.OnDestroy();
    }
}
