using System.Numerics;
using Engine;
using Engine.Animating;
using Engine.Content;
using Engine.Drawing;
using Engine.Drawing.Lighting;
using Engine.Drawing.Skinning;
using Engine.Models;
using Engine.Objects;
using Xunit;

namespace Visual.Tests;

public sealed class ModelTests : Drawn
{
    /// <summary>The figure looks at the camera, so its left arm is on the picture's right.</summary>
    /// <param name="otherBones">The bones of each of two tiny figures beside it; many make the bone texture grow in mid-frame.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(3000)]
    public void A_figure_raises_its_left_arm(int otherBones)
    {
        AddSharedResources();
        var model = Resources.Load<Model>("models/figure")!;
        var figure = model.Template.Copy();
        foreach (var z in otherBones > 0 ? (float[])[-1, 1] : [])
        {
            var other = model.Template.Copy();
            (other.Transform.LocalPosition, other.Transform.LocalScale) = (new Vector3(0, 1, z), new Vector3(1e-4f));
            var skin = other.GetBelow<SkinnedRenderer>()!;
            skin.Bones = [.. skin.Bones, .. Enumerable.Repeat(other.Transform, otherBones)];
        }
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
