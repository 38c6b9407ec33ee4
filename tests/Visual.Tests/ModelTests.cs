using System.Numerics;
using Engine;
using Engine.Animating;
using Engine.Content;
using Engine.Drawing;
using Engine.Drawing.Lighting;
using Engine.Models;
using Engine.Objects;
using Xunit;

namespace Visual.Tests;

public sealed class ModelTests : Drawn
{
    /// <summary>The figure looks at the camera, so its left arm is on the picture's right.</summary>
    [Fact]
    public void A_figure_raises_its_left_arm()
    {
        AddSharedResources();
        var model = Resources.Load<Model>("models/figure")!;
        var figure = model.Template.Copy();
        var animator = figure.Add<Animator>();
        animator.Controller = new AnimatorController { Layers = [new AnimatorLayer { States = [new AnimatorState { Name = "wave", Clip = model.Clips.Single(c => c.Name == "wave") }] }] };
        var camera = new SceneObject("camera").Add<Camera>();
        camera.FieldOfView = 30;
        camera.Transform.LocalPosition = new Vector3(-1, 1.5f, 4.5f);
        camera.Transform.LookAt(new Vector3(0, 0.95f, 0));
        Surroundings.LightDirection = new Vector3(0.4f, -1, -1.2f);
        Frames(2, 0.35);
        Check("left-arm");
    }
}
