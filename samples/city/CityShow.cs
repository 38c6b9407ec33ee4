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
using Engine;
using Engine.Drawing;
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

    static readonly Vector2 s_middle = new(667, 375);

    /// <summary>A cell of the sheep meadow, and one of the old forest.</summary>
    static readonly GridCell s_meadow = new(67, 60), s_forest = new(3, 44);

    bool _hasReloaded;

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
            if (!Host.QuitRequested) Host.Quit();
            yield break;
        }
        yield return Until(() => Part("City") != null && Shown("TopBar", "wood/label") == "1,200", "the town and the top bar opened");
        yield return MoveCamera();
        yield return Upgrade();
        yield return ClearMeadow();
        yield return Fight();
        yield return LookAgain("a battle");
        _hasReloaded = true;
        MsgManager.Broadcast("system:reload");
    }

    IEnumerator MoveCamera()
    {
        var before = OnScreen(Hall.Position);
        var way = new Vector2(-60, -40);
        yield return Hand.Drag(before, way);
        Check(Vector2.Distance(OnScreen(Hall.Position), before + way) < 15 && Part("CityCard") == null,
            "the ground followed the drag, and nothing was chosen");
        var released = OnScreen(Hall.Position);
        yield return Wait.Seconds(0.3);
        Check(OnScreen(Hall.Position).X < released.X - 1, "the camera glided on");

        yield return Drag(s_middle with { Y = 20 }, Vector2.Zero);          // a tap stops the glide
        Lua("require('city').look_at('hall')");
        yield return Until(() => Vector2.Distance(OnScreen(Hall.Position), s_middle) < 4, "the camera went to the hall");
        var centre = OnScreen(Hall.Position + Vector3.UnitX * 4);
        var height = Lens.Transform.Position.Y;
        yield return Pinch(centre, from: 60, to: 110);
        Check(Lens.Transform.Position.Y < height - 2 && Vector2.Distance(OnScreen(Hall.Position + Vector3.UnitX * 4), centre) < 8,
            "the pinch zoomed in about its middle");

        centre = OnScreen(Hall.Position);
        height = Lens.Transform.Position.Y;
        yield return TurnWheel(centre, -1);
        Check(Lens.Transform.Position.Y > height + 1 && Vector2.Distance(OnScreen(Hall.Position), centre) < 8,
            "the wheel zoomed out about the pointer");
    }

    IEnumerator Upgrade()
    {
        yield return Drag(OnScreen(Hall.Position + Vector3.UnitY), Vector2.Zero);
        yield return Until(() => Shown("CityCard", "frame/title").StartsWith("Town Hall", StringComparison.Ordinal),
            "a tap opened the hall's card");
        yield return Wait.Seconds(0.3);
        yield return Click("CityCard", "frame/btn_upgrade");

        var worker = Town.Find("people/worker")!.Get<NpcCtl>()!;
        var grid = Grid;
        var hasStrayed = false;
        yield return Until(() =>
        {
            hasStrayed |= !grid.CanWalk(GridCell.At(worker.Transform.LocalPosition));
            return worker.State == WalkState.CutDown;
        }, "the worker began to work");
        Check(!hasStrayed, "the worker never stood on a blocked cell");
        Check(worker.m_current_grid is { x: >= 30 and < 42, y: 45 }, $"the worker stands before the hall, not on {worker.m_current_grid}");
        Check(ZVUINew.GetActive(Hall, "scaffold") && ZVUINew.GetActive(Part("City", "timer")), "the scaffold and the timer show");
        yield return Until(() => HasLevel(2), "the hall grew");
        Check(Shown("TopBar", "wood/label") == "900" && Shown("TopBar", "stone/label") == "520", "the upgrade was paid");
    }

    IEnumerator ClearMeadow()
    {
        Check(IsClosed(s_meadow), "the meadow lay under fog");
        Lua("require('city').look_at('barracks')");
        yield return Until(() => Vector2.Distance(OnScreen(Town.Find("buildings/barracks")!.Position), s_middle) < 4,
            "the camera went to the barracks");
        yield return Click("City", "[1]btn_area");
        yield return Until(() => ZVUINew.GetActive(Part("CityCard", "frame/btn_clear")), "the lock opened the meadow's card");
        yield return Wait.Seconds(0.3);
        yield return Click("CityCard", "frame/btn_clear");
        yield return Until(() => IsOpen(s_meadow), "the meadow opened in the mask and in the grid");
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
        Check(HasLevel(2) && IsOpen(s_meadow) && IsClosed(s_forest), $"level and areas are the server's after {occasion}");
        Check(Lens.IsOn && URPBaseCamera.GetInstance()!.GetCamera().Overlays.Contains(Lens), $"the town's camera draws after {occasion}");
        var people = new List<NpcCtl>();
        Town.SceneObject.GetAllBelow(people);
        var places = people.ConvertAll(person => person.Transform.Position);
        Check(people.Count == People, $"all people are there after {occasion}");
        yield return Until(() => people.Where((person, i) => Vector3.Distance(person.Transform.Position, places[i]) > 0.3f).Count() > 2,
            $"people walk after {occasion}");
    }

    static bool HasLevel(int level) => Hall.Find("house") is { ChildCount: 1 } house
        && house.Child(0).Name.StartsWith($"hall_{level}", StringComparison.Ordinal);

    static bool IsOpen(GridCell cell) => CoverAt(cell) == 0 && !Grid.IsBlocked(cell);

    static bool IsClosed(GridCell cell) => CoverAt(cell) == 1 && Grid.IsBlocked(cell);

    static float CoverAt(GridCell cell) =>
        Town.Find("clouds/body")!.Get<CityFogMaterialController>()!.modifiedExploredTex!.GetPixel(cell.x, cell.y).G;

    static Vector2 OnScreen(Vector3 place) => Lens.WorldToScreen(place).AsVector2();
}
