/*
 * Draws a fountain of sparks between two bars and compares it with a picture. The sorting orders
 * 1, 2 and 3 put the sparks in front of the upper bar and behind the lower one, and the fixed seed
 * makes each run emit the same sparks.
 */
using System.Numerics;
using Engine;
using Engine.Drawing;
using Engine.Objects;
using Engine.Particles;
using Engine.Tweens;
using Xunit;

namespace Visual.Tests;

public class ParticleTests : Drawn
{
    [Fact]
    public void Sparks_rise_between_two_sprites()
    {
        Shapes.Camera().Transform.LocalEuler = new Vector3(0, 0, 20);            // the sparks must stay upright for a rolled camera

        Bar(0.4f, new Color(0.2f, 0.3f, 0.5f)).SortingOrder = 1;
        Bar(-0.3f, new Color(0.5f, 0.3f, 0.2f)).SortingOrder = 3;
        var sparks = new SceneObject("sparks").Add<ParticleEmitter>();
        sparks.Transform.LocalPosition = new Vector3(0, -0.8f, 0);
        // Turns the emitter's forward axis upwards, so the cone opens to the top.
        sparks.Transform.LocalEuler = new Vector3(-90, 0, 0);
        sparks.Seed = 7;
        sparks.SortingOrder = 2;
        sparks.Rate = 60;
        sparks.Radius = 0.2f;
        sparks.Angle = 30;
        sparks.Lifetime = new MinMax(0.8f, 1.2f);
        sparks.StartSpeed = new MinMax(1.5f, 2);
        sparks.StartSize = new MinMax(0.05f, 0.15f);
        sparks.SizeOverLife = new AnimationCurve(new CurveKey(0, 0.5f, 0, 2), new CurveKey(1, 1));
        sparks.ColorOverLife = new Gradient((0, Color.White), (0.3f, new Color(1, 0.8f, 0.2f)), (1, new Color(1, 0, 0, 0)));
        // The 60 steps make two seconds, longer than the longest lifetime of 1.2, so the first
        // sparks have died and sparks of all ages are shown.
        for (var i = 0; i < 60; i++) Frame(1.0 / 30);
        Check("particles");
    }

    static SpriteRenderer Bar(float y, Color color)
    {
        var bar = new SceneObject("bar").Add<SpriteRenderer>();
        // One pixel at one pixel per unit gives a unit square, which the scale below stretches to
        // 2 by 0.3.
        bar.Sprite = new Sprite(Texture.White, new Rect(0, 0, 1, 1), new Vector2(0.5f), 1);
        bar.Color = color;
        bar.Transform.LocalPosition = new Vector3(0, y, 0);
        bar.Transform.LocalScale = new Vector3(2, 0.3f, 1);
        return bar;
    }
}
