/*
 * Shows how a pool of templates grows and shrinks while tiles are loaded, hidden and released.
 * Play lays out the slots, brings the assets up to date, ties three messages to Hide, LoadOneMore
 * and Report, and starts the grid's loads. Slots and tiles share one index: slot i takes the
 * template "tiles/tile" plus i + 1, and the last index belongs to the spare. A load ends in a
 * callback that stores its tile, and Step rewrites the counter when either count has changed.
 */
using System.Collections;
using System.Numerics;
using Client.App;
using Client.Data;
using Client.Resources.Pools;
using Client.UI.Framework;
using Engine;
using Engine.Frames;
using Engine.Objects;
using Engine.Routines;
using Engine.UI.Layout;
using Engine.UI.Texts;

namespace Samples;

/// <summary>
/// Fills a grid with 80 templates, each from a bundle that is downloaded on demand. The pool holds them all while they show.
/// Once some are hidden, the next load trims it to its capacity. Without a player, the scene presses its own buttons.
/// </summary>
sealed class PoolsShow : WindowShow
{
    const int Columns = 10, Rows = 8, Pitch = 84, HiddenAtOnce = 30;

    readonly List<SceneObject> _slots = [];
    /// <summary>
    /// One entry longer than the grid, so 81. Entry 80 belongs to the spare tile and stays null
    /// until LoadOneMore has loaded it.
    /// </summary>
    readonly SceneObject?[] _tiles = new SceneObject?[Columns * Rows + 1];
    (int Pooled, int Shown) _counted = (-1, -1);

    [Setting] public Transform Grid { get; set; } = null!;

    /// <summary>The slot of the tile that only the button loads.</summary>
    [Setting] public SceneObject Spare { get; set; } = null!;
    [Setting] public Text Counter { get; set; } = null!;

    static ObjectPoolPro Pool => ResMgr.pool_dic[POOL_TYPE.Prefab];

    int ShownTiles => _tiles.Count(static tile => tile != null && tile.Active);

    protected override IEnumerator Play()
    {
        ZVUIManager.AddChild(Backdrop, null);
        for (var i = 0; i < Columns * Rows; i++)
        {
            // Column and row come from i and are centred on the grid: slot 0 lies at (-4.5, 3.5) *
            // 84 = (-378, 294), slot 79 at (378, -294).
            _slots.Add(BuiltIn.Load<SceneObject>("slot")!.Copy(Grid));
            ((RectTransform)_slots[i].Transform).AnchoredPosition =
                new Vector2(i % Columns - (Columns - 1) / 2f, (Rows - 1) / 2f - i / Columns) * Pitch;
        }
        // Must follow the copies, so that its index is 80, like its entry among the tiles.
        _slots.Add(Spare);
        yield return AssetUpdate.Run();
        // Single files arrive only after the login, so the loads below depend on this.
        BinDatabase.LoginOver = true;

        MsgManager.AddListener("sample:hide", (Hashtable _) => Hide());
        MsgManager.AddListener("sample:load", (Hashtable _) => LoadOneMore());
        MsgManager.AddListener("sample:report", (Hashtable _) => Report());
        // Registered before the loads start, so that a release finds its label. The path
        // "tiles/tile12" gives 12, and so index 11.
        ResMgr.AddDeleteCallback(POOL_TYPE.Prefab,
            path => Label(int.Parse(path["tiles/tile".Length..]) - 1, "<color=#f5b942>freed</color>"));
        for (var i = 0; i < Columns * Rows; i++) Load(i);
        yield return Wait.Until(() => ShownTiles == Columns * Rows);
        News.Tell($"All tiles show, so the pool keeps {Pool.GetUsedSize()}.");
        if (Clock.IsManual) yield return PressButtons();
    }

    IEnumerator PressButtons()
    {
        yield return Click("hide");
        yield return Click("load");
        // The click only starts the load. Its callback fills the last entry, which the checks
        // below count on.
        yield return Wait.Until(() => _tiles[^1] != null);
        yield return Click("report");
        Check(Pool.GetUsedSize() == Pool.m_max_size, "the pool fell to its capacity");
        // 81 entries less the 30 hidden ones leave 51: 50 in the grid and the spare.
        Check(ShownTiles == _tiles.Length - HiddenAtOnce, "every tile that showed is still there");
        Sample.End();
    }

    IEnumerator Click(string button) => Backdrop.Find(button)!.SceneObject.Get<MessageButton>()!.Click();

    void Load(int index)
    {
        Label(index, "loading");
        ResMgr.LoadPrefabAsyn($"tiles/tile{index + 1}", (_, tile) =>
        {
            _tiles[index]?.Destroy();               // from a second click while the first load was under way
            _tiles[index] = tile!.SceneObject;
            // Only the last slot is the spare, so the grid's own 80 loads tell nothing here.
            if (_slots[index] == Spare) News.Tell($"After one more load it holds {Pool.GetUsedSize()}.");
        }, null, _slots[index]);
    }

    void Hide()
    {
        // ToArray fixes the choice before the loop changes Active, the very thing that the filter
        // reads, so the count told below is that of the tiles just hidden. With 80 showing, three
        // clicks hide 30, 30 and 20.
        var hidden = _tiles.Index().Where(static t => t.Item != null && t.Item.Active).Take(HiddenAtOnce).ToArray();
        foreach (var (index, tile) in hidden)
        {
            tile!.Active = false;
            Label(index, "hidden");
        }
        News.Tell($"{hidden.Length} are hidden, and it still keeps {Pool.GetUsedSize()}.");
    }

    /// <summary>First the spare tile, then those that were released.</summary>
    void LoadOneMore()
    {
        var index = Array.FindLastIndex(_tiles, static tile => tile == null);
        if (index >= 0) Load(index);
        else News.Tell("Every tile is in the pool.");
    }

    void Report()
    {
        try
        {
            ResMgr.PrintAllPoolData();
            News.Tell("The report is in the data folder:\n"
                + Path.GetFileName(Directory.GetFiles(Folders.Data, "ObjectPoolInfo_*").Max(StringComparer.Ordinal)));
        }
        catch (IOException error)
        {
            News.Tell("No report: " + error.Message);
        }
    }

    void Label(int index, string state) => _slots[index].GetBelow<Text>()!.Content = state;

    protected override void Step()
    {
        // The pool is looked up only once the manager has started. Counts are never negative, so
        // the initial (-1, -1) makes the first pass after that write the text.
        if (!ResMgr.m_has_init || _counted == (Pool.GetUsedSize(), ShownTiles)) return;
        _counted = (Pool.GetUsedSize(), ShownTiles);
        Counter.Content = $"<color=#f5b942>{_counted.Pooled}</color> pooled, capacity {Pool.m_max_size}\n{_counted.Shown} on the screen";
    }
}
