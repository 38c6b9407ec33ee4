using System.Numerics;
using Client.WorldMap;
using Engine.Drawing;
using Engine.Drawing.Lines;
using Engine.Objects;
using Testing;
using Xunit;

namespace Client.Tests.City;

public sealed class PathLineTests : Headless
{
    internal static RTSBattlePath NewLine()
    {
        var line = new SceneObject("line");
        foreach (var marker in (string[])["start_point", "end_point"]) new SceneObject(marker, line.Transform).Add<SpriteRenderer>();
        line.Add<LineRenderer>();
        line.Add<TextureOffsetAnimation>();
        return line.Add<RTSBattlePath>();
    }

    [Fact]
    public void Waypoints_are_resampled_on_the_ground()
    {
        var path = NewLine();
        Expect("needs a segment length above 0");
        path.SetPathSegment(1);
        path.SetPathSegment(0);
        path.SetStartEndPointVisible(true);
        Vector3[] points = [new(0, 5, 0), new(0, 5, 0), new(2.5f, 1, 0)];
        path.SetWayPoint(points);
        Assert.Equal([0, 0, 1, 2, 2.5f], path.Get<LineRenderer>()!.Points.Select(point => point.X));
        Assert.Equal((0.002f, points[2]), (points[0].Y, path.Transform.Find("end_point")!.Position));

        path.SetPathWidth(2);
        Frames(2);
        Assert.True(path.Get<LineRenderer>()!.Properties.TryGet("_MainTex_ST", out var placement) && placement.Vector is { X: 6, Z: < 0 });
    }

    [Fact]
    public void Sub_materials_lie_over_the_main_one_once()
    {
        var path = NewLine();
        var line = path.Get<LineRenderer>()!;
        var main = Material.Sprite.Copy();
        var glow = Material.Sprite.Copy();
        line.SharedMaterial = main;
        path.m_sub_material_list = [glow];
        path.AddSubMaterial();
        path.AddSubMaterial();
        Assert.Equal([main, glow], line.SharedMaterials.ToArray());
        path.RemoveSubMaterial();
        Assert.Equal([main], line.SharedMaterials.ToArray());
    }

    [Fact]
    public void The_step_moves_and_keeps_its_first_alphas_through_a_new_colour_and_a_fade()
    {
        var path = NewLine();
        var gradient = path.Get<LineRenderer>()!.Gradient;
        (float, float) Alphas() => (gradient.Evaluate(0.39f).A, gradient.Evaluate(0.41f).A);
        path.SetWayPoint([Vector3.Zero, Vector3.UnitX]);
        path.SetGradientAlpha(0.1f, 0.5f, 0.5f, 1);
        path.SetGradientAlpha(0.4f, 0, 0, 0);
        path.SetPathColor(1, 0, 0, 1);
        Assert.Equal(((0.5f, 1), 0), (Alphas(), gradient.Evaluate(0.7f).G));

        path.FadeOut(1, 0, ease: 1);
        Frames(3, 0.25);
        Assert.Equal((0.5f, 0.25f), (Alphas().Item1, MathF.Round(Alphas().Item2, 3)));
        path.FadeIn(1, 1, ease: 1);           // the stopped fade must not hide the line
        Frames(10, 0.25);
        Assert.True(path.SceneObject.Active);

        foreach (var beyond in (float[])[1.5f, float.NaN])
        {
            path.SetGradientAlpha(beyond, 0, 0, 0);
            Assert.Equal(0.5f, gradient.Evaluate(0.99f).A);
        }
        path.ClearGradient();
        Assert.Equal((1, 1), Alphas());
        path.FadeOut(0.1f, 0, ease: 0);
        Frames(2, 0.1);
        Assert.False(path.SceneObject.Active);
    }
}
