using System.Numerics;
using Client.UI.Facade;
using Client.UI.Framework;
using Engine.Drawing;
using Engine.Objects;
using Engine.Rays;
using Xunit;

namespace Client.Tests.UI.Facade;

/// <summary>The facade's operations that place widgets over scene objects, and models in windows.</summary>
public sealed class ScreenMappingTests : UITest
{
    readonly Camera _scene;
    readonly Transform _unit, _window;

    public ScreenMappingTests()
    {
        _scene = new SceneObject("scene camera").Add<Camera>();
        _unit = new SceneObject("unit").Transform;
        _window = Window("Map").Transform;
        _scene.Transform.Position = new Vector3(0, 0, -10);
        _unit.Position = new Vector3(2, 1, 0);
        Frame();
    }

    static Camera UI => ZVUIManager.uiCamera!;

    Vector2 UnitOnScreen => _scene.WorldToScreen(_unit.Position).AsVector2();

    static Vector2 OnScreen(Transform widget) => UI.WorldToScreen(widget.Position).AsVector2();

    [Fact]
    public void Widgets_stand_over_a_scene_object_at_their_pixel_offsets()
    {
        var name = Box("name", _window);
        var bar = Box("bar", _window);
        var badge = Box("badge", _window);
        var follower = new SceneObject("follower").Transform;
        ZVUINew.UpdateObjectsScreenPos([name, null, bar], [new(0, 40, 0), default, new(-25, 0, 0)], _unit, _scene, UI, follower);
        ZVUINew.SetEqualScreenPosition(_scene, _unit, UI, badge);

        Near(0, 40, OnScreen(name) - UnitOnScreen);
        Near(-25, 0, OnScreen(bar) - UnitOnScreen);
        Near(0, 0, OnScreen(badge) - UnitOnScreen);
        Assert.Equal(_unit.Position, follower.Position);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_is_carried_from_a_window_into_a_scene_keeps_its_distance(bool fillsView)
    {
        _scene.Transform.Euler = new Vector3(40, 0, 0);
        var distance = _scene.WorldToScreen(_unit.Position).Z;
        var place = Box("place", _window, 120, 80, 200, -50);
        var width = 0f;
        if (fillsView) ZVUINew.SetEqualScreenView(UI, place, _scene, _unit, default, out width, out _);
        else ZVUINew.SetEqualScreenPosition(UI, place, _scene, _unit);

        Near(0, 0, UnitOnScreen - OnScreen(place));
        Assert.Equal(distance, _scene.WorldToScreen(_unit.Position).Z, 0.001f);
        if (!fillsView) return;
        _unit.Position += new Vector3(width / 2, 0, 0);
        Assert.Equal(UI.WorldToScreen(place.ToWorld(new Vector3(60, 0, 0))).X, UnitOnScreen.X, 0.1f);
    }

    [Theory]
    [InlineData(1, 0, 180)]
    [InlineData(0, 1, 270)]
    [InlineData(0, -1, 90)]
    public void A_battle_marker_stands_away_from_the_target_at_the_end_of_its_line(float x, float y, float degrees)
    {
        var centre = Box("centre", _window);
        var marker = Box("marker", centre);
        var line = Box("line", centre);
        line.SceneObject.Add<Engine.UI.Meshes.Image>();
        ZVUINew.UIFollowTarget(centre, _unit, 0, UI, _scene);
        ZVUINew.UpdateBattleAvatarPosition(_unit, _unit.Position + new Vector3(x, y, 0), marker, line, _scene, UI);

        var offset = marker.LocalPosition.AsVector2();
        Near(-x, -y, Vector2.Normalize(offset));
        Near(offset.X / 2, offset.Y / 2, line.LocalPosition.AsVector2());
        Assert.Equal(degrees, (line.Euler.Z + 360) % 360, 0.5f);
        Near((int)offset.Length(), 4, line.SizeDelta);
    }

    [Fact]
    public void A_model_fills_the_width_between_two_markers_and_pushes_the_backdrop_behind_it()
    {
        var left = Box("left", _window, x: -441, y: 100);
        var right = Box("right", _window, x: 441, y: -100);
        var backdrop = Box("backdrop", _window);
        var model = new SceneObject("model", _window).Add<BoxCollider>().Transform;
        ZVUINew.AdjustModel(model, left, right, [backdrop, null]);

        Assert.Equal(600, model.LocalScale.X, 0.01f);
        Assert.Equal((1000, 2000), (model.LocalPosition.Z, backdrop.LocalPosition.Z));
    }
}
