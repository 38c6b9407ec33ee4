using System.Numerics;
using Client.Common;
using Client.Script;
using Client.WorldMap.Marches;
using Client.WorldMap.Views;
using Engine;
using Engine.Drawing;
using Engine.Lua;
using Engine.Objects;
using Engine.Rays;
using Testing;
using Xunit;

namespace Client.Tests.WorldMap;

public sealed class MapViewTests : Headless
{
    readonly WorldMapCamera _lens;

    /// <summary>The camera looks straight down on the local point (20, 2), and sees 3.75 units up and 6.67 to the side.</summary>
    public MapViewTests()
    {
        var root = new SceneObject("map").Transform;
        root.Position = new Vector3(100, 0, 0);
        var camera = new SceneObject("camera", root).Add<Camera>();
        camera.Orthographic = true;
        camera.Size = 3.75f;
        camera.Transform.LocalPosition = new Vector3(20, 10, 2);
        camera.Transform.LocalEuler = new Vector3(90, 0, 0);
        new SceneObject("roof", root).Add<BoxCollider>().Size = new Vector3(500, 5, 500);
        var ground = new SceneObject("ground", root).Add<BoxCollider>();
        ground.Size = new Vector3(500, 0, 500);
        _lens = camera.SceneObject.Add<WorldMapCamera>();
        _lens.PressRoot = ground.Transform;
        _lens.SetMaxMapCoords(1020, 480);
    }

    [Fact]
    public void The_view_zone_is_the_ground_in_view_or_the_whole_map_after_a_miss()
    {
        Assert.Equal(new RectInt(132, 0, 136, 59), _lens.ViewZoneMapCoordsRect);
        Assert.Equal(113.33f, _lens.WorldPosRect.X, 0.001f);
        Assert.Equal(26.67f, _lens.ViewZoneWorldPosRect.XMax, 0.001f);
        Assert.Equal(-6.67f, _lens.CameraConstrainOffsetXMax, 0.001f);
        Assert.Equal(-1.875f, _lens.CameraConstrainOffsetZMax, 0.001f);

        _lens.LayerMask = 0;
        Assert.Equal((new RectInt(0, 0, 1020, 480), new Rect(-0.1f, -0.1f, 0.1f, 0.2f)),
            (_lens.ViewZoneMapCoordsRect, _lens.ViewZoneWorldPosRect));
    }

    [Fact]
    public void Scripts_ask_the_camera_and_move_soldiers_without_garbage()
    {
        using var lua = new LuaEnv();
        Classes.AddAll(lua);
        lua.Globals.Set("lens", _lens);
        lua.Globals.Set("item", new SceneObject("item").Transform);
        var frame = ((LuaFunction)lua.Run("""
            return function()
                local zone = lens.ViewZoneMapCoordsRect.Width + lens.CameraConstrainOffsetZMin + lens:GetRayCastHitPos(Vector2(5, 5)).X
                local arrived, x = WorldMarchRoadUtil.UpdateSoldierPosNew(1, 0, 0, lens.Transform, 0, 0, 0, true, 1e9, 1, 1, 0, item, 0, 0, 0, 0, 0, 0)
                assert(not arrived and x == 121 and WorldMarchRoadUtil.SetTransPos(item, 7, 0, 0, true)[0] == 7)
            end
            """, "test")[0]!).As<Action>();
        Assert.Equal(0, LeastAllocation(frame));
    }

    [Theory]
    [InlineData(-1, 0, 1, 0, 180)]
    [InlineData(0, -1, 0, 1, 270)]
    [InlineData(0, 1, 0, -1, 90)]
    public void A_battle_avatar_stands_away_from_its_target(float targetX, float targetZ, float x, float y, float angle)
    {
        var avatar = new SceneObject("avatar").Transform;
        var line = new SceneObject("line").Transform;
        WorldMarchRoadUtil.UpdateBattleAvatarPosition(_lens.Cam!, 120, 0, 2, 120 + targetX, 0, 2 + targetZ, avatar, line, 5);
        Assert.True(Vector3.Distance(new Vector3(x, y, 0) * 5, avatar.LocalPosition) < 0.001f);
        Assert.Equal(angle, line.LocalEuler.Z, 0.1f);
    }

    [Fact]
    public void Leaning_sides_get_wider_bands_and_a_redraw_makes_no_garbage()
    {
        var item = new SceneObject("outline");
        var filter = item.Add<MeshFilter>();
        var outline = item.Add<MiniMapViewZoneRenderer>();
        outline.Draw();
        outline.TopLeft = new Vector3(-MathF.Sqrt(3), 1, 0);
        outline.TopRight = new Vector3(4, 1, 0);
        outline.BotRight = new Vector3(4, 0, 0);
        outline.LineWidth = 0.1f;
        Assert.Equal(0, LeastAllocation(outline.Draw));

        var corners = filter.Mesh!.Positions;
        Assert.Equal((16, 24), (corners.Length, filter.Mesh.Triangles.Length));
        Assert.Equal(0.2f, corners[2].X, 0.001f);
        Assert.Equal(4.1f, corners[5].X, 0.001f);
        Assert.Equal(0.1f, corners[12].Y, 0.001f);
    }
}
