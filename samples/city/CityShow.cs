/*
 * Checks the town in a fixed order, as each step leaves the state that the next one counts on: the
 * camera's moves, the hall's upgrade, the cleared meadow, then a lost battle. Play() then
 * broadcasts a reload, after which it runs a second time on the same object and goes straight to
 * LookAgain(). Taps and drags go through the game's own UI, while short Lua scripts steer the town
 * or tell where things stand. With a window, Play() ends at once and leaves the town to the
 * player.
 */
using System.Collections;
using System.Numerics;
using Client.App;
using Client.City.Figures;
using Client.City.Figures.Grids;
using Client.City.Figures.Managers;
using Client.City.Ground;
using Client.City.Paths;
using Client.Presentation.Rendering;
using Client.UI.Facade;
using Engine.Drawing;
using Engine.Lua;
using Engine.Objects;
using Engine.Routines;
using ZorvGame;

namespace Samples;

/// <summary>
/// Opens the town. A headless run drags, pinches, upgrades the hall, clears an area, and looks again after a battle and after a reload.
/// </summary>
sealed class CityShow : PlaceShow
{
    const int People = 11;
    const int Meadow = 1, Forest = 2;       // the areas' ids
    const float GlideSeconds = 2;           // the camera has arrived by then

    /// <summary>
    /// The screen point where a place must appear once the camera has glided to it; MoveCamera()
    /// allows less than 4 pixels beside it.
    /// </summary>
    static readonly Vector2 s_middle = new(667, 375);

    /// <summary>A point of the ground that the camera can have in its middle, whatever stands there.</summary>
    static readonly Vector3 s_square = new(18, 0, 20);

    /// <summary>
    /// Outlives the reload, as the same object plays again, and tells the second pass of Play() to
    /// check only what was kept.
    /// </summary>
    bool _hasReloaded;

    /// <summary>
    /// Asks Lua on each read and keeps nothing. Town, Hall and Grid all start from here, so after a
    /// reload they lead to the present town's objects and not to old ones.
    /// </summary>
    static Camera Lens => (Camera)Lua("return require('city').camera()")!;
    static Transform Town => Lens.Transform.Parent!;
    static Transform Hall => Town.Find("buildings/hall")!;
    static WalkGrid Grid => Town.Find("people")!.Get<NpcMgr>()!.LoadedGrid!;

    protected override IEnumerator Play()
    {
        if (!IsHeadless) yield break;
        if (_hasReloaded)
        {
            yield return LookAgain("a reload");
            Sample.End();
            yield break;
        }
        yield return Until(() => Part("City") != null && Shown("TopBar", "wood/label") == "1,200", "the town and the top bar opened");
        yield return MoveCamera();
        yield return Upgrade();
        yield return ClearMeadow();
        yield return Fight();
        yield return LookAgain("a battle");
        // Set before the broadcast, so that the flag already holds when Play() starts again.
        _hasReloaded = true;
        MsgManager.Broadcast("system:reload");
    }

    IEnumerator MoveCamera()
    {
        var before = OnScreen(s_square);
        var way = new Vector2(-60, -40);
        yield return Hand.Drag(before, way);
        Check(Vector2.Distance(OnScreen(s_square), before + way) < 15 && Part("CityCard") == null,
            "the ground followed the drag, and nothing was chosen");
        var released = OnScreen(s_square);
        yield return Wait.Seconds(0.3);
        // The drag went left, so a glide after the release must carry the square to a smaller X
        // still.
        Check(OnScreen(s_square).X < released.X - 1, "the camera glided on");

        Lua($"require('city.camera').glide_to(Vector3({s_square.X}, 0, {s_square.Z}))");
        yield return Wait.Seconds(GlideSeconds);
        Check(Vector2.Distance(OnScreen(s_square), s_middle) < 4, "the camera went to the square");
        // The pinch is made about a point 4 units beside the square, which is not the screen's
        // middle. A zoom about the middle would push that point outwards, so the limit of 8 pixels
        // tells the two apart.
        var centre = OnScreen(s_square + Vector3.UnitX * 4);
        var height = Lens.Transform.Position.Y;
        yield return Pinch(centre, from: 60, to: 110);
        Check(Lens.Transform.Position.Y < height - 2 && Vector2.Distance(OnScreen(s_square + Vector3.UnitX * 4), centre) < 8,
            "the pinch zoomed in about its middle");

        // The pinch has moved the square off the screen's middle, so the wheel too is tried about
        // another point than the middle.
        centre = OnScreen(s_square);
        height = Lens.Transform.Position.Y;
        yield return TurnWheel(centre, -1);
        // The rise is measured right after the turn and again 0.7 seconds later. With a whole rise
        // of 3, a first part of 1 passes and one of 2 fails; a camera that jumped would have both
        // equal and fail too.
        var first = Lens.Transform.Position.Y - height;
        yield return Wait.Seconds(0.7);
        var whole = Lens.Transform.Position.Y - height;
        Check(whole > 1 && first < whole / 2 && Vector2.Distance(OnScreen(s_square), centre) < 8,
            "the wheel eased out about the pointer");
    }

    IEnumerator Upgrade()
    {
        Lua("require('city').look_at('hall')");
        yield return Wait.Seconds(GlideSeconds);
        // A drag of no length is a tap. It aims one unit above the hall's origin.
        yield return Drag(OnScreen(Hall.Position + Vector3.UnitY), Vector2.Zero);
        yield return Until(() => Shown("CityCard", "frame/title").StartsWith("Town Hall", StringComparison.Ordinal),
            "a tap opened the hall's card");
        yield return Wait.Seconds(0.3);
        yield return Click("CityCard", "frame/btn_upgrade");

        var worker = Town.Find("people/worker")!.Get<NpcCtl>()!;
        // Read once, since Grid would ask Lua again at every poll of the condition below.
        var grid = Grid;
        var hasStrayed = false;
        yield return Until(() =>
        {
            // Gathers over all polls, so a single blocked cell on the way fails the check after
            // the wait, even if the worker ends on a free one.
            hasStrayed |= !grid.CanWalk(GridCell.At(worker.Transform.LocalPosition));
            return worker.State == WalkState.CutDown;
        }, "the worker began to work");
        Check(!hasStrayed, "the worker never stood on a blocked cell");
        // The row before the hall is its z less 1. For a plot at x 10 and z 8 with a width of 4,
        // the cells (10, 7) to (13, 7) pass. If the map lists no hall, the script returns nil,
        // which counts as false.
        Check(IsBeforeHall(worker.m_current_grid), $"the worker stands before the hall, not on {worker.m_current_grid}");
        Check(ZVUINew.GetActive(Hall, "scaffold") && ZVUINew.GetActive(Part("City", "timer")), "the scaffold and the timer show");
        yield return Until(() => HasLevel(2), "the hall grew");
        Check(Shown("TopBar", "wood/label") == "900" && Shown("TopBar", "stone/label") == "520", "the upgrade was paid");

        // A quick upgrade may end before the worker has arrived.
        Lua("require('city.people').work_at(require('city.buildings').plot('ferry_house'))");
        yield return Until(() => worker.State == WalkState.Run, "the worker ran to the ferry house");
        Lua("require('city.people').finish_work()");
        var place = worker.Transform.Position;
        yield return Wait.Seconds(1);
        Check(worker.Transform.Position == place, "the worker cheers where he is");
    }

    IEnumerator ClearMeadow()
    {
        Check(IsClosed(Meadow), "the meadow lay under fog");
        // A sign's x and z count cells, so CELL turns them into the ground units that glide_to()
        // takes.
        Lua("""
            local map = require('city.map')
            local lock = map.lists().signs[1]
            require('city.camera').glide_to(Vector3(lock.x * map.CELL, 0, lock.z * map.CELL))
            """);
        yield return Wait.Seconds(GlideSeconds);
        yield return Click("City", "[1]btn_area");
        yield return Until(() => ZVUINew.GetActive(Part("CityCard", "frame/btn_clear")), "the lock opened the meadow's card");
        yield return Wait.Seconds(0.3);
        yield return Click("CityCard", "frame/btn_clear");
        yield return Until(() => IsOpen(Meadow), "the meadow opened in the mask and in the grid");
    }

    IEnumerator Fight()
    {
        Lua("require('battle').start({ stage = 1 })");
        yield return Until(static () => RotateTipModule.Current?.m_ui?.IsShow() == true, "the battle began");
        Check(!Town.SceneObject.ActiveInHierarchy && Part("City") == null, "the town hid for the battle");
        Lua("require('battle').show_result(false)");
        yield return Until(static () => ZVUINew.GetActive(Part("BattleResult", "frame/lost")), "the battle's result showed");
        yield return Wait.Seconds(0.3);
        yield return Click("BattleResult", "frame/lost/btn_continue");
    }

    /// <summary>After a reload all tables have come anew, so this also checks what the server has kept.</summary>
    IEnumerator LookAgain(string occasion)
    {
        yield return Until(() => Part("City") != null && Shown("TopBar", "wood/label") == "750" && Shown("TopBar", "gold/label") == "200",
            $"the stocks are the server's after {occasion}");
        Check(HasLevel(2) && IsOpen(Meadow) && IsClosed(Forest), $"level and areas are the server's after {occasion}");
        Check(Lens.IsOn && URPBaseCamera.GetInstance()!.GetCamera().Overlays.Contains(Lens), $"the town's camera draws after {occasion}");
        var people = new List<NpcCtl>();
        Town.SceneObject.GetAllBelow(people);
        // Noted in the order of people, so index i in the wait below compares each person with his
        // own start. At least three must be more than 0.3 units away at the same poll; the others
        // may stand still.
        var places = people.ConvertAll(person => person.Transform.Position);
        Check(people.Count == People, $"all people are there after {occasion}");
        yield return Until(() => people.Where((person, i) => Vector3.Distance(person.Transform.Position, places[i]) > 0.3f).Count() > 2,
            $"people walk after {occasion}");
    }

    /// <summary>
    /// True only while the house holds exactly one child, so a hall with no model or with two has
    /// no level. For level 2 the child's name must start with hall_2.
    /// </summary>
    static bool HasLevel(int level) => Hall.Find("house") is { ChildCount: 1 } house
        && house.Child(0).Name.StartsWith($"hall_{level}", StringComparison.Ordinal);

    // The editors may have moved buildings and areas, so the town's map tells where they are.

    static bool IsBeforeHall(GridCell cell) => Lua($$"""
        for _, plot in ipairs(require('city.map').lists().buildings) do
            if plot.id == 'hall' then return {{cell.x}} >= plot.x and {{cell.x}} < plot.x + plot.width and {{cell.y}} == plot.z - 1 end
        end
        """) is true;

    /// <summary>
    /// Turns the ids that Lua lists for an area into cells of the grid. An id that the grid doesn't
    /// know throws here.
    /// </summary>
    static List<GridCell> CellsOf(int area) =>
        ((LuaTable)Lua($"return require('city.map').cells_of({area})")!).ToList<int>().ConvertAll(id => Grid.Find(id)!.Value.Cell);

    static bool IsOpen(int area)
    {
        var cells = CellsOf(area);
        return CoverOver(cells) < 0.5f && !cells.Exists(Grid.IsBlocked);
    }

    /// <summary>
    /// Not the opposite of IsOpen(): when the fog has gone but some cells are still blocked, or at
    /// a cover of exactly 0.5, both are false.
    /// </summary>
    static bool IsClosed(int area)
    {
        var cells = CellsOf(area);
        return CoverOver(cells) > 0.5f && cells.TrueForAll(Grid.IsBlocked);
    }

    /// <summary>The fog's mean cover, from 0 to 1. It is soft at an area's edge, so a single cell wouldn't tell.</summary>
    static float CoverOver(List<GridCell> cells)
    {
        // Each cell has its own pixel in the mask, with the cover in the green channel. Covers of
        // 1, 0.9 and 0.2 give a mean of 0.7, which counts as closed. An empty list throws, as
        // there is nothing to average.
        var mask = Town.Find("clouds/body")!.Get<CityFogMaterialController>()!.modifiedExploredTex!;
        return cells.Average(cell => mask.GetPixel(cell.x, cell.y).G);
    }

    static Vector2 OnScreen(Vector3 place) => Lens.WorldToScreen(place).AsVector2();
}
