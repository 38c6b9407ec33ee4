using System.Collections;
using System.Numerics;
using Client.UI.Facade;
using Client.WorldMap.Borders;
using Client.WorldMap.Cells;
using Client.WorldMap.Views;
using Engine;
using Engine.Drawing;
using Engine.Frames;
using Engine.Objects;
using Engine.Routines;
using Engine.Scenes;
using Engine.UI.Layout;

namespace Samples;

/// <summary>
/// Opens the world map. A headless run tours it, marches to the first camp, fights there, and reloads during a second march.
/// </summary>
sealed class WorldShow : PlaceShow
{
    const float Cell = 0.1f, FogCell = 0.3f;
    const int MarchSeconds = 5, BattlePace = 6;

    static readonly Vector3 s_home = new(49.8f, 0, 23.6f), s_camp = new(52.2f, 0, 24.6f);
    static readonly Vector2 s_middle = new(667, 375);

    bool _hasReloaded;

    static Transform? Map => Scene.Find("world_scene/world")?.Transform;
    static WorldMapCamera Lens => Map!.Require<WorldMapCamera>("camera");

    protected override IEnumerator Play()
    {
        if (!IsHeadless)
        {
            Lua("require('world').enter()");
            yield break;
        }

        yield return Wait.Seconds(0.5);
        yield return Click("TopBar", "[3]btn_screen");
        yield return Until(static () => Part("World") != null, "the World button opened the map");
        yield return Wait.Seconds(0.5);
        if (_hasReloaded)
        {
            Check(IsClear(s_camp), "the server remembers the explored way");
            Check(Shown("World", "march/label") != "", "the march goes on");
            yield return Click("World", "btn_town");
            yield return Until(static () => Map == null && Lua("return require('city').is_shown()") is true, "the town is back");
            Sample.End();
            yield break;
        }

        yield return PinchInAndOut();
        yield return Tour();
        var objects = CountSprites();
        yield return Tour();
        Check(CountSprites() <= objects * 1.02, $"a second tour needed no more objects than the first: {CountSprites()} after {objects}");
        yield return March();
        yield return Fight();

        // The reload comes during a march to the farthest camp, which lasts until the map is open again.
        Lua("""
            local camps = { table.unpack(require('shared.tables').get('world_camp').camps) }
            table.sort(camps, function(a, b) return a.seconds > b.seconds end)
            require('shared.requests').send('march_start', { camp = camps[1].id })
            """);
        yield return Until(static () => ZVUINew.GetActive(Part("World", "march")) && Shows("marches"), "the second march began");
        _hasReloaded = true;
        ZVUINew.Reload();
    }

    IEnumerator PinchInAndOut()
    {
        var centre = s_middle + new Vector2(150, 60);
        var height = Lens.Transform.Position.Y;
        var held = Lens.GetRayCastHitPos(centre);
        yield return Pinch(centre, from: 60, to: 110);
        yield return Wait.Seconds(1);
        Check(Lens.Transform.Position.Y < height * 0.8f && Vector3.Distance(Lens.GetRayCastHitPos(centre), held) < Cell,
            "the pinch zoomed in about its middle");
        yield return Pinch(centre, from: 110, to: 60);
        yield return Wait.Seconds(1);
    }

    IEnumerator Tour()
    {
        yield return TapMinimap(Vector2.Zero);
        var seen = Lens.GetRayCastHitPos(s_middle);
        yield return TapMinimap(new Vector2(0.05f, 0));
        Check(Lens.GetRayCastHitPos(s_middle).X > seen.X + 1, "of two quick clicks at different places of the mini-map, both count");

        foreach (var corner in (Vector2[])[new(-1, -1), new(-1, 1), new(1, 1), new(1, -1)])
        {
            yield return TapMinimap(corner * 0.47f);
            yield return Drag(s_middle + corner * 180, corner * -360);
            yield return Wait.Seconds(1.5);
            var view = Lens.ViewZoneMapCoordsRect;
            Check((corner.X < 0 ? view.X : ZVMapUtil.WorldMapSizeX - view.X - view.Width) < 3
                && (corner.Y < 0 ? view.Y : ZVMapUtil.WorldMapSizeY - view.Y - view.Height) < 3,
                $"the camera reached the corner {corner}, and not only {view}");
            CheckCells();
        }

        yield return TapMinimap(new Vector2(s_home.X / 102 - 0.495f, s_home.Z / 48 - 0.5f));
        yield return Zoom(-5);
        CheckCells();
        CheckBorders("lines");
        Check(Shows("prints"), "the middle zone shows footprints");

        yield return Zoom(-8);
        CheckBorders("bands");
        Check(!Shows("cells") && !Shows("marches") && !Shows("lines"), "the far zone shows no object for any cell");
        yield return Click("World", "richness/btn_richness");
        Check(Shows("richness"), "the switch shows the richness");
        yield return Wait.Seconds(0.5);         // or the next click would be half of a double click
        yield return Click("World", "richness/btn_richness");

        yield return Zoom(13);
        yield return Click("World", "minimap/btn_minimap/btn_home");
        yield return Wait.Seconds(0.5);
        Check(Vector3.Distance(Lens.GetRayCastHitPos(s_middle), s_home) < 1, "the town's symbol on the mini-map leads to the town");
        CheckCells();
        Check(Map!.Find("sites")!.SceneObject.GetBelow<MeshRenderer>() != null, "the near zone shows the home town's model");
    }

    IEnumerator March()
    {
        var halfway = Vector3.Lerp(s_home, s_camp, 0.75f);
        Check(!IsClear(halfway) && !IsClear(s_camp), "the camp and the way to it lie under fog");

        var due = Clock.RealTime + MarchSeconds;
        yield return SendArmy();
        var centre = s_home;
        while (Map!.SceneObject.Active && OwnArmy() is { } army && Clock.RealTime < due + 60)
        {
            centre = army.Position;
            Check(Vector3.Distance(centre, s_camp) > Cell || Clock.RealTime > due - 0.7,
                "the army isn't at the camp before the server's time");
            yield return null;
        }
        Check(Clock.RealTime >= due && Vector3.Distance(centre, s_camp) < FogCell,
            $"the army was at the camp at the server's time, and not at {centre}");
        Check(IsClear(halfway) && IsClear(s_camp), "the fog has lifted behind the army");
        Check(!ZVUINew.GetActive(Part("World", "march")), "the countdown has gone");
        News.Tell("The army has arrived");
    }

    IEnumerator Fight()
    {
        var gold = Lua("return require('shared.tables').get('player_info').gold");
        yield return Until(static () => Shown("Cards", "formation/heading/hint") != "", "the card battle opened");
        Check(!Map!.SceneObject.Active, "the map gave way to the battle");
        yield return Wait.Seconds(0.5);
        yield return Click("Cards", "formation/btn_fight");
        yield return Until(static () => Shown("Cards", "clock/label") == "1:28", "the fight began");
        Clock.Scale = BattlePace;
        yield return Until(static () => Part("CardResult") != null, "the result came");
        Clock.Scale = 1;
        yield return Wait.Seconds(1);
        yield return Click("CardResult", "frame/btn_continue");

        yield return Until(static () => Map!.SceneObject.Active, "the map is back");
        yield return null;
        Check(Lua("return require('world.cells').are_filled()") is true, "the trees have stayed");
        yield return Wait.Seconds(1.5);
        Check(Lua($"return require('shared.tables').get('player_info').gold > {gold}") is true
            && Shown("TopBar", "gold/label") != $"{gold}", "the battle's reward is there");
        Check(Lua("return require('city').is_shown()") is false && IsClear(s_camp + new Vector3(5, 0, 2)),
            "the town stays away, and the camp's province is explored");
        CheckCells();

        yield return Zoom(-13);
        var sign = Active<SpriteRenderer>("sites")
            .Find(static item => Vector3.Distance(item.Transform.Parent!.Parent!.Position, s_camp) < Cell);
        Check(sign?.Sprite?.Name == "town", "the far zone shows the camp as the player's");
        yield return Zoom(13);
    }

    IEnumerator SendArmy()
    {
        yield return Drag(Lens.Cam!.WorldToScreen(s_camp).AsVector2(), Vector2.Zero);
        Check(ZVUINew.GetActive(Part("World", "card")), "a click on the camp opened its card");
        yield return Click("World", "card/btn_march");
        yield return Until(static () => OwnArmy() != null, "the army set out");
    }

    /// <summary>The centre of the march whose line ends at the camp.</summary>
    static Transform? OwnArmy()
    {
        var lines = Active<Engine.Drawing.Lines.LineRenderer>("marches");
        var own = lines.Find(static line => Vector3.Distance(line.GetPoint(line.PointCount - 1), s_camp) < Cell);
        return own?.Transform.Parent!.Find("centre");
    }

    /// <summary>Every square of the view that is nearly all land must have a sprite on it.</summary>
    void CheckCells()
    {
        const int Side = 24;
        var view = Lens.ViewZoneMapCoordsRect;
        var land = ZVMapUtil.GetMidLandData(1)!;
        var sprites = Active<SpriteRenderer>("cells").ConvertAll(static sprite => sprite.Transform.Parent!.Position / Cell);
        for (var y = view.Y; y + Side <= view.Y + view.Height; y += Side)
        {
            for (var x = view.X; x + Side <= view.X + view.Width; x += Side)
            {
                var grown = Enumerable.Range(0, Side * Side).Count(i => land[(y + i / Side) * ZVMapUtil.WorldMapSizeX + x + i % Side] > 1);
                var square = new Rect(x, y, Side, Side);
                Check(grown < Side * Side / 2 || sprites.Exists(at => square.Contains(new Vector2(at.X, at.Z))),
                    $"the cells at {x}, {y} are filled");
            }
        }
        Check(sprites.Count > 20, $"the view {view} has sprites");
    }

    void CheckBorders(string generator) => Check(
        !Map!.Require<AllianceTerritoryBorderGenerator>(generator).IsBusy
        && Active<Renderer>(generator).Where(static item => item.Enabled).Select(static item => item.SharedMaterial!.Get("_Color").Vector)
            .Distinct().Count() == 2,
        $"both alliances' borders are drawn as {generator}");

    static int CountSprites() => Map!.Find("cells")!.ChildCount;

    static bool IsClear(Vector3 point) => ZVMapUtil.IsFogClear((int)(point.X / FogCell), (int)(point.Z / FogCell));

    static bool Shows(string path) => Active<Renderer>(path).Count > 0;

    static List<T> Active<T>(string path) where T : class
    {
        List<T> found = [];
        Map!.Find(path)!.SceneObject.GetAllBelow(found);
        return found;
    }

    /// <param name="share">From the mini-map's middle, as a share of its size.</param>
    static IEnumerator TapMinimap(Vector2 share)
    {
        var minimap = (RectTransform)Part("World", "minimap/btn_minimap")!;
        return Drag(ScreenPoint(minimap) + share * minimap.Rect.Size, Vector2.Zero);
    }

    static IEnumerator Zoom(int notches)
    {
        yield return TurnWheel(s_middle, notches);
        yield return Wait.Seconds(1.5);
    }
}
