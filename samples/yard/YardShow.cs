/*
 * Drives a scene through a chain of checks: Lua orders set things going, posted mouse events stand
 * for the player's hand, and the outcome is read back from scene objects, managers and the Lua
 * module's fields. Play is a coroutine that has the script build the yard and then yields one step
 * after another, so a step begins only when the one before it has ended. The steps find their
 * objects by path, most of them under _yard, and wait with Until for what takes several frames.
 * The visit to the flat city comes last and runs the cutscene twice.
 */
using System.Collections;
using System.Numerics;
using Client.City;
using Client.City.Figures;
using Client.City.Ground;
using Client.City.Paths;
using Client.City.Walkers;
using Client.Presentation;
using Engine;
using Engine.Content;
using Engine.Drawing;
using Engine.Drawing.Lines;
using Engine.Inputs;
using Engine.Objects;
using Engine.Routines;
using ZorvGame;

namespace Samples;

/// <summary>
/// Plays through what a city can do and the town doesn't use. The script yard.lua gives the orders; this class points, and checks.
/// </summary>
sealed class YardShow : PlaceShow
{
    const int West = 304, East = 1604, Cutscene = 90;

    /// <summary>
    /// Taken from the script's root field once start() has run. The steps use it without a null
    /// check, so they can run only after that.
    /// </summary>
    Transform _yard = null!;

    protected override IEnumerator Play()
    {
        if (_yard != null) _yard.Parent!.SceneObject.DestroyNow();          // left by the play before a reload
        Lua(BuiltIn.Load<TextAsset>("yard")!.Text);
        Lua("require('yard').start()");
        _yard = (Transform)Field("root")!;
        yield return null;
        yield return DragToken();
        yield return SweepSand();
        yield return LeadThroughHouse();
        // Even turns go from 304 to 1604 and odd ones back, so each run starts at the goal of the
        // one before.
        foreach (var (turn, manager) in Enumerable.Index(["NpcMgr", "CityPathFindMgr", "NpcMgr_old", "CityPathFindMgr_old"]))
            yield return turn % 2 == 0 ? SendWorker(manager, West, East) : SendWorker(manager, East, West);
        yield return VisitFlatCity();
        Sample.End();
    }

    /// <summary>
    /// In Lua, require returns the module that is already loaded, so each call reads the field's
    /// present value and can be polled. Callers match the type too: length must be a double,
    /// corners an int.
    /// </summary>
    static object? Field(string name) => Lua($"return require('yard').{name}");

    IEnumerator SendWorker(string manager, int from, int to)
    {
        Lua($"require('yard').send_worker('{manager}', {from}, {to})");
        var worker = _yard.Find("walk/worker")!;
        var line = _yard.Find("walk/route")!.SceneObject;
        // The smallest y seen while the worker is in column 9 or 10. If he is never seen there, it
        // stays at int.MaxValue and fails the test for less than 20.
        var crossing = int.MaxValue;
        // No frame passes between the order and this check, so the script must have drawn and
        // measured the route within the call.
        Check(line.Active && Field("length") is double and > 12 and < 16, $"{manager} drew and measured the way round the wall");
        yield return Until(() =>
        {
            if (GridCell.At(worker.LocalPosition) is { x: 9 or 10 } cell) crossing = Math.Min(crossing, cell.y);
            return Field("arrived") != null;
        }, $"{manager} called back");
        Check(to.Equals(Field("arrived")) && crossing is > 13 and < 20 && !line.Active,
            $"{manager} led the worker round the wall to his goal");
    }

    IEnumerator DragToken()
    {
        var edit = _yard.Find("edit")!;
        var lens = _yard.Find("camera")!.Get<Camera>()!;
        Vector2 OnScreen(float x, float y, float z) => lens.WorldToScreen(edit.ToWorld(new Vector3(x, y, z))).AsVector2();
        yield return DragSlowly(OnScreen(1, 0.5f, 1), OnScreen(4.5f, 0, 3.5f));
        var cells = CityCellMgr.Instatnce.m_cell_item_list;
        Check(cells[40003] == CityCellMgr.EnumCellStatus.Valid && cells[50004] == CityCellMgr.EnumCellStatus.Invalid
            && cells.Values.Count(status => status != CityCellMgr.EnumCellStatus.Normal) == 4,
            "the grid shows the token's four cells, and no others");
        var head = edit.Find("line/Top")!.SceneObject;
        // This has to come before the wait below, which would end at once for a line that had
        // never become active.
        Check(head.Active, "the line began to breathe at the release");
        yield return Until(() => !head.Active, "the breath ended");
        yield return null;
        Check(Maths.Same(edit.Find("line/Line (1)")!.Get<LineRenderer>()!.GetPoint(2), new Vector3(4.5f, 1, 3.5f)),
            "the line ends at the token");
    }

    IEnumerator SweepSand()
    {
        var sand = _yard.Find("sand/body")!;
        Lua("require('yard').sweep_sand(1)");
        yield return Until(() => sand.Get<Renderer>()!.Properties.TryGet("_StartExploreTime", out var progress) && progress.Float == 2,
            "the sand receded");
        var mask = sand.Get<CitySandMaterialController>()!.modifiedExploredTex!;
        // Index 8 * 16 + 8 = 136 is column 8 of row 8 in rows of 16 pixels; index 0 is a corner.
        Check(mask.Pixels[8 * 16 + 8] is { R: 255, G: 0 } && mask.Pixels[0].G == 255, "the sand's middle is free, and its corner isn't");
    }

    IEnumerator LeadThroughHouse()
    {
        Lua("require('yard').lead_through_house()");
        yield return Until(() => Field("corners") is 8, "the route led through the six points of the house");
    }

    IEnumerator VisitFlatCity()
    {
        var timelines = TimelineManager.Instance;
        timelines.SetSLGTimelineRoot(_yard, null);
        yield return PlayToPause(timelines);
        Lua("require('yard').show_flat_city()");
        // The city is found through its camera, the first one with a MainCityManager above it.
        // First throws if there is none, so the city must have been shown before.
        var city = Camera.All.First(camera => camera.SceneObject.GetAbove<MainCityManager>() != null).Transform.Parent!;
        yield return WatchPeople(city);

        var lens = city.Find("camera")!.Get<Camera>()!;
        yield return DragSlowly(new Vector2(900, 700), new Vector2(860, 700));
        yield return Wait.Seconds(0.5);
        Check(lens.Transform.LocalPosition.X > 40, "the camera followed the drag");

        // Projects at the moment of the call, so the points are right although the drag above has
        // moved the camera.
        Vector2 OnScreen(string path) => lens.WorldToScreen(city.Find(path)!.Position).AsVector2();
        var hint = city.Find("WeakGuide")!;
        yield return Drag(OnScreen("Buildings/mill/operateRoot/BuildingCollider") - new Vector2(70, 0), Vector2.Zero);
        Check(MathF.Abs(hint.LocalPosition.X - 420) < 1, "the hint moved on to the second building");
        yield return Wait.Seconds(1);
        yield return Drag(OnScreen("Buildings/smithy/operateRoot/bubbleRoot/float/bubble"), Vector2.Zero);
        Check(!hint.SceneObject.Active, "the hint went with the second purchase");
        yield return Until(() => !city.SceneObject.ActiveInHierarchy && !timelines.isPauseTimeline,
            "the flat city went, and the cutscene went on");
        yield return Wait.Seconds(1.2);
        timelines.CloseTimelineByLua(Cutscene);

        // The cutscene was closed above, so it can play to its pause again. This time nothing is
        // bought, and the city must still go away and let the cutscene run on.
        yield return PlayToPause(timelines);
        MainCityManager.Show(pauseGame: false);
        yield return Until(() => !city.SceneObject.ActiveInHierarchy && !timelines.isPauseTimeline,
            "the cutscene went on once more, though nothing was left to buy");
        yield return Wait.Seconds(1.2);
        timelines.CloseTimelineByLua(Cutscene);
        Lua("require('yard').return_from_flat_city()");
    }

    IEnumerator PlayToPause(TimelineManager timelines)
    {
        // Waits for the pause and for the loaded city together, because the callers show the city
        // right after this.
        timelines.PlayTimeLineByLua(Cutscene, Vector3.Zero, Vector3.Zero, null, 0, false, null);
        yield return Until(() => timelines.isPauseTimeline && MainCityManager.IsLoaded,
            "the cutscene paused, and the flat city was loaded");
    }

    IEnumerator WatchPeople(Transform city)
    {
        var figure = city.Find("pasture/sprite_figure")!;
        ((Engine.Lua.LuaFunction)Field("wander")!).Call(figure);
        var walkers = new List<MainCityPeopleCtl>();
        city.SceneObject.GetAllBelow(walkers);
        var atHome = walkers.ToDictionary(walker => walker, walker => walker.Transform.LocalPosition);
        var start = figure.LocalPosition;
        // Without this count, an empty list would pass the next wait at once.
        Check(atHome.Count == 5, "five walkers came out");
        yield return Until(() =>
        {
            // A walker is struck off once he has been more than 50 from his door, even if he comes
            // back later. Dictionary.Remove doesn't invalidate the running enumeration.
            foreach (var (walker, door) in atHome)
                if (Vector3.Distance(walker.Transform.LocalPosition, door) > 50) atHome.Remove(walker);
            return atHome.Count == 0;
        }, "all walkers left their doors");
        yield return Until(() => figure.LocalPosition != start, "the sprite figure wandered");
        yield return Wait.Seconds(2);
        var clip = figure.SceneObject.GetBelow<ZVSpriteAnimation>()!.GetPlayingAnimation()!;
        // The state and the clip are read in the same frame, so they belong together. While
        // walking, "walk_3" passes, but "walk_0" and "idle_3" fail.
        var action = figure.Get<NpcCtl>()!.State == WalkState.Walk ? "walk_" : "idle_";
        Check(clip.StartsWith(action, StringComparison.Ordinal) && !clip.EndsWith('0'),
            "the sprite figure shows the clip of its direction");
    }

    static IEnumerator DragSlowly(Vector2 from, Vector2 to)
    {
        // Posts one event a frame, 42 in all: the press at i = 0, moves for 1 to 40, the release
        // at 41. Math.Min holds 41/40 at 1, so the release falls on the end point, like the last
        // move. From x = 900 to 860, i = 20 gives 880. The extra frame at the end lets the release
        // take effect before the caller checks.
        const int moves = 40;
        for (var i = 0; i <= moves + 1; i++)
        {
            var at = Vector2.Lerp(from, to, Math.Min((float)i / moves, 1));
            var kind = i switch
            {
                0 => InputKind.ButtonDown,
                > moves => InputKind.ButtonUp,
                _ => InputKind.Move,
            };
            Input.Post(InputEvent.Mouse(kind, at.X, at.Y));
            yield return null;
        }
        yield return null;
    }
}
