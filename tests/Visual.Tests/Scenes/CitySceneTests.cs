/*
 * Checks the city in two ways against pictures. One test plays the whole sample with its server
 * until the town is visible, opens a building's card by script, and then hides or freezes whatever
 * would differ between runs. The other builds a battle path and an edit grid by hand under a
 * camera that looks straight down, with no server or scene.
 */
using System.Numerics;
using Client.City.Ground;
using Client.Common;
using Client.Script;
using Client.UI.Framework;
using Client.WorldMap;
using Engine;
using Engine.Drawing;
using Engine.Drawing.Lines;
using Engine.Objects;
using Engine.Scenes;
using Samples;
using Xunit;

namespace Visual.Tests.Scenes;

public sealed class CitySceneTests() : Drawn(800, 450)
{
    [Fact]
    public void The_town_shows_with_a_card()
    {
        StartSampleServer("city");
        Sample.Open("city");
        // A loading view that does not exist counts as finished, just like one that is hidden. The
        // city view must exist, however, so the wait can't end before the town has been opened.
        PlayUntil(() => ZVUIManager.GetViewTrans("City") != null
            && ZVUIManager.GetViewTrans("Loading") is not { SceneObject.ActiveInHierarchy: true });
        LuaManager.GameLua!.Run("require('city.card').show_building('market')", "test");
        // Gives the card more than a second to appear before anything is counted or hidden.
        Frames(5, 0.25);
        // The lower limit of 1 makes the test fail if nothing was drawn at all.
        Assert.InRange(Graphics.Counts.Triangles, 1, 30000);          // the limit of a view at the low device level
        var town = Scene.Find("city_scene")!.Transform.Child(0);
        // They are never in the same places.
        foreach (var moving in (string[])["people", "boats"]) town.Find(moving)!.SceneObject.Active = false;
        ZVUIManager.GetViewTrans("TopBar")!.SceneObject.Active = false;
        // Clouds, waves and trees move with this time.
        foreach (var renderer in new Each<Renderer>(town, Reach.Active)) renderer.Properties.SetFloat("_Time", 0);
        // The objects hidden and the times set above show only in a new frame.
        Frame();
        Check("town");
    }

    [Fact]
    public void A_path_line_has_its_step_between_two_points_and_the_edit_grid_sends_its_changes_alone()
    {
        var camera = new SceneObject("camera").Add<Camera>();
        camera.Orthographic = true;
        camera.Size = 2;
        camera.Transform.Position = new Vector3(3, 10, 1);
        camera.Transform.Euler = new Vector3(90, 0, 0);
        var line = new SceneObject("line");
        // The markers are children found by name, and they exist before RTSBattlePath is added.
        foreach (var marker in (string[])["start_point", "end_point"]) new SceneObject(marker, line.Transform).Add<SpriteRenderer>();
        var renderer = line.Add<LineRenderer>();
        renderer.Normal = Vector3.UnitY;
        renderer.WidthMultiplier = 0.2f;
        var path = line.Add<RTSBattlePath>();
        path.SetPathSegment(1);
        path.SetWayPoint([new(0, 0, 1), new(3, 0, 1), new(3, 0, 2), new(6, 0, 2)]);
        // The path is 3 + 1 + 3 = 7 long, so 1.5f / 7 is the share of it that lies 1.5 from the
        // start.
        path.SetGradientAlpha(1.5f / 7, 0.3f, 0.3f, 1);

        // Four plain colours with point filtering show without blending which quarter of the
        // texture a cell uses.
        var quarters = new Texture(2, 2) { Filter = TextureFilter.Point };
        ((Color32[])[Color.Black, new Color(0, 1, 0), Color.White, new Color(1, 0, 0)]).CopyTo(quarters.Pixels);
        quarters.Upload();
        var grid = new SceneObject("grid");
        grid.Add<MeshFilter>();
        var look = Material.Sprite.Copy();
        grid.Add<MeshRenderer>().Material = look;
        look.Values.SetTexture("_MainTex", quarters);
        var cells = grid.Add<CityEditCell>();
        cells.InitEditCell(7, 1, 1, 0.8f);
        // The whole grid is drawn once before UpdateUV, so the second frame has to show a later
        // change to a mesh already in use.
        Frame();
        cells.UpdateUV([10000, 20000, 30000], [0, 2, 3]);
        Frame();
        Check("path-line");
    }
}
