using System.Numerics;
using Client.Presentation;
using Client.Presentation.Props;
using Engine.Animating;
using Engine.Drawing;
using Engine.Objects;
using Testing;
using Xunit;

namespace Client.Tests.Presentation;

public sealed class PropTests : Headless
{
    [Fact]
    public void A_preview_shows_its_copy_for_its_lifetime()
    {
        var item = new SceneObject("item") { Active = false };
        var preview = item.Add<AttachPrefab>();
        preview.prefab = new SceneObject("effect");
        preview.delaytime = 1;
        preview.lifetime = 2;
        item.Active = true;
        Assert.Equal("-++++-----", string.Concat(Enumerable.Range(0, 10).Select(_ =>
        {
            Frames(2, 0.25);
            return item.Transform.Child(0).SceneObject.Active ? '+' : '-';
        })));
    }

    [Fact]
    public void Water_moves_its_own_mesh_and_allocates_nothing()
    {
        var shared = new Mesh { Positions = [new(1, 0, 1), new(1, 0, 2), new(2, 0, 1)], Triangles = [0, 1, 2] };
        var filter = new SceneObject("water").Add<MeshFilter>();
        filter.Mesh = shared;
        var water = filter.SceneObject.Add<WaterPlane>();
        water.isSin = true;
        water.isPerlin = false;
        water.scale = 2;
        Frames(2, 0.25);
        Assert.Equal(2 * MathF.Sin(1.5f) * MathF.Sin(1.5f), filter.OwnMesh.Positions[0].Y, 1e-4);
        Assert.Equal(0, shared.Positions[0].Y);
        Assert.Equal(0, LeastAllocation(static () => Frame()));
    }

    [Theory]
    [InlineData(1, 0)]
    [InlineData(20, 0.5f)]
    [InlineData(90, 1)]
    public void The_global_colour_follows_the_zoom(float fieldOfView, float brightness)
    {
        ShaderGlobalColorCtl.InitGlobalColorConfig(10, 30, "#000", "#fff");
        var camera = new SceneObject("camera").Add<Camera>();
        camera.SceneObject.Add<ShaderGlobalColorCtl>().m_camera = camera;
        camera.FieldOfView = fieldOfView;
        Frame();
        Globals.Values.TryGet("GlobalColor", out var value);
        Assert.Equal(new Vector4(new Vector3(brightness), 1), value.Vector);
    }

    [Fact]
    public void A_looping_effect_starts_anew_once_for_each_pass()
    {
        var effect = new SceneObject("effect");
        var animator = effect.Add<Animator>();
        animator.Controller = new AnimatorController { Layers = [new() { States = [new() { Clip = new AnimationClip { Length = 1 } }] }] };
        effect.Add<AnimatorTransLoopActive>();
        Frames(12, 0.125);
        Assert.InRange(animator.Current().NormalizedTime, 0.3, 0.7);
    }

    [Fact]
    public void A_swinging_prop_turns_there_and_back()
    {
        var prop = new SceneObject("prop").Add<TweenRotate>();
        prop.endValue = new Vector3(0, 80, 0);
        prop.duration = 1;
        Frame(0);
        Assert.Equal([40, 80, 40, 0, 40], Enumerable.Range(0, 5).Select(_ =>
        {
            Frames(2, 0.25);
            return (int)MathF.Round(prop.Transform.LocalEuler.Y);
        }));
    }
}
