using System.Numerics;
using Client.City;
using Client.UI.Framework.Handlers;
using Engine.Drawing;
using Engine.Objects;
using Engine.Rays;
using Testing;
using Xunit;

namespace Client.Tests.City;

public sealed class FlatCityTests : Headless
{
    readonly Camera _lens;
    readonly SceneCamera _input;
    readonly FlatCityCamera _camera;

    public FlatCityTests()
    {
        var root = new SceneObject("position_root");
        root.Transform.LocalScale = new Vector3(2f / 750);
        root.Add<BoxCollider>().Size = new Vector3(6000, 3000, 1);
        _lens = new SceneObject("camera", root.Transform).Add<Camera>();
        _lens.Orthographic = true;
        _lens.Size = 2;
        _input = _lens.SceneObject.Add<SceneCamera>();
        _input.Enabled = false;
        _camera = new FlatCityCamera(_lens, _input, root.Get<BoxCollider>()!);
    }

    [Fact]
    public void A_drag_goes_a_little_beyond_the_edge_and_comes_back_and_a_rested_finger_doesnt_fling()
    {
        const float edge = (3000 - 2 * 750) / 2;
        _input.onDragStart!(null);
        _input.curTouchPosition = _input.lastTouchPosition - new Vector2(0, 5000);
        _input.onDrag!(null, default);
        Assert.Equal(edge + 50, _lens.Transform.LocalPosition.Y, 0.1f);
        _input.onDragEnd!(null);
        Frames(5, 0.1);
        Assert.Equal(edge, _lens.Transform.LocalPosition.Y, 0.1f);

        _input.onDragStart!(null);
        _input.curTouchPosition = _input.lastTouchPosition + new Vector2(0, 50);
        _input.onDrag!(null, default);
        var place = _lens.Transform.LocalPosition;
        Frames(20, 0.1);
        _input.onDragEnd!(null);
        Frames(5, 0.1);
        Assert.Equal(place, _lens.Transform.LocalPosition);
    }

    [Fact]
    public void A_zoom_holds_its_point_and_springs_back_into_the_resting_range()
    {
        var point = new Vector3(_lens.PictureSize * 0.6f, 0);
        var held = _lens.ScreenToWorld(point);
        _input.onScaleStart!(null, point.AsVector2());
        _input.onScroll!(null, 1);
        Assert.Equal(1.783f, _lens.Size, 0.001f);

        _input.onScale!(null, -5000);
        Assert.Equal(3, _lens.Size);
        for (var frame = 0; frame < 60; frame++)
        {
            Frame();
            _camera.SpringBack();
        }
        Assert.InRange(_lens.Size, 2.7f, 2.8f);
        Assert.True(Vector3.Distance(held, _lens.ScreenToWorld(point)) < 0.001f);
    }
}
