using System.Numerics;
using Engine.Content;
using Engine.Drawing;
using Engine.Objects;
using Engine.Particles;
using Engine.Tweens;
using Testing;
using Xunit;

namespace Engine.Tests.Particles;

public sealed class ParticleTests : Headless
{
    /// <summary>An emitter that shoots particles straight up from one point at speed 2. Each lives for a second.</summary>
    static ParticleEmitter Fountain(float rate = 4, Transform? parent = null)
    {
        var emitter = new SceneObject("fountain", parent).Add<ParticleEmitter>();
        emitter.Radius = 0;
        emitter.Angle = 0;
        emitter.StartSpeed = 2;
        emitter.StartSize = 0;
        emitter.Lifetime = 1;
        emitter.Rate = rate;
        emitter.Transform.LocalEuler = new Vector3(-90, 0, 0);
        return emitter;
    }

    static string Counts(ParticleEmitter emitter, int frames, double length = 0.25)
    {
        var counts = new int[frames];
        for (var i = 0; i < frames; i++)
        {
            Frame(length);
            counts[i] = emitter.Count;
        }
        return string.Join(" ", counts);
    }

    [Fact]
    public void They_come_by_rate_burst_and_round()
    {
        Assert.Equal("1 2 3 4 4 4", Counts(Fountain(), 6));
        var single = Fountain();
        single.Delay = 0.5f;
        single.Duration = 0.5f;
        single.Loops = false;
        single.Bursts = [new ParticleBurst { Time = 0.1f, Count = 5 }];
        Assert.Equal("0 0 6 7 7 7 1 0", Counts(single, 8));
        Assert.False(single.IsPlaying);
        single.Play();
        Assert.Equal("0 0 6", Counts(single, 3));
        var rounds = Fountain(0);
        rounds.Duration = 0.1f;
        rounds.Lifetime = 9;
        rounds.Bursts = [new ParticleBurst { Count = 1 }];
        Assert.Equal("3 5 8", Counts(rounds, 3));
        Assert.Equal(0.05f, rounds.Time, 0.001f);
    }

    [Theory]
    [InlineData(float.NaN, 0)]
    [InlineData(1e30f, 0)]
    [InlineData(1, float.NaN)]
    public void Bursts_end_whatever_the_speed_and_delay(float speed, float delay)
    {
        var emitter = Fountain(0);
        emitter.Speed = speed;
        emitter.Delay = delay;
        emitter.Bursts = [new ParticleBurst { Count = 1 }];
        Frame();
        Assert.InRange(emitter.Count, 0, 1000);
    }

    [Fact]
    public void They_fly_and_fall()
    {
        var emitter = Fountain();
        emitter.Transform.Position = new Vector3(5, 0, 0);
        Frame(0.25);
        Frame(0.125);
        Assert.True(Vector3.Distance(new Vector3(5, 0.25f, 0), emitter.Bounds.Center) < 0.001f);
        emitter.Clear();
        emitter.Gravity = 8;
        emitter.InWorld = true;
        Frame(0.125);
        emitter.Transform.Position = Vector3.Zero;          // the world-space particle doesn't follow
        emitter.Emits = false;
        Frame(0.25);
        Assert.True(Vector3.Distance(new Vector3(5, 0.25f, 0), emitter.Bounds.Center) < 0.001f, emitter.Bounds.Center.ToString());
        Assert.Equal(1, emitter.Count);
    }

    [Fact]
    public void All_below_play_pause_stop_and_clear_together()
    {
        var outer = Fountain();
        var inner = Fountain(8, outer.Transform);
        Frame(0.25);
        outer.Pause();
        Frame(0.25);
        Assert.Equal((1, 2), (outer.Count, inner.Count));
        outer.Play();
        Frame(0.25);
        Assert.Equal((2, 4), (outer.Count, inner.Count));
        outer.Stop();
        Frame(0.25);
        Assert.Equal((2, 4, false, true), (outer.Count, inner.Count, inner.IsEmitting, inner.IsPlaying));
        outer.Clear();
        Assert.False(inner.IsPlaying);
        outer.SceneObject.Active = false;
        outer.SceneObject.Active = true;
        inner.Enabled = false;
        Frame(0.25);
        Assert.Equal((1, 0), (outer.Count, inner.Count));
    }

    [Fact]
    public void A_template_sets_ranges_and_gradients()
    {
        var emitter = TemplateReader.Read("test", """
            { "ParticleEmitter": { "Lifetime": [1, 2], "StartSize": 3, "ColorOverLife": [[0, "red"], [2, "blue"]], "Bursts": [{ "Count": 4 }] } }
            """u8.ToArray())!.Get<ParticleEmitter>()!;
        Assert.Equal((new MinMax(1, 2), new MinMax(3, 3), 4), (emitter.Lifetime, emitter.StartSize, emitter.Bursts[0].Count));
        Assert.Equal(new Color(0.5f, 0, 0.5f), emitter.ColorOverLife!.Evaluate(1));
        Expect("ColorOverLife: needs a list of [time, colour], not []");
        TemplateReader.Read("test", """{ "ParticleEmitter": { "ColorOverLife": [] } }"""u8.ToArray());
    }

    [Fact]
    public void Makes_no_garbage()
    {
        new SceneObject("camera").Add<Camera>().Transform.Position = new Vector3(0, 0, -10);
        var emitter = Fountain(500);
        emitter.SizeOverLife = new AnimationCurve(new CurveKey(0, 0), new CurveKey(1, 1));
        emitter.ColorOverLife = new Gradient((0, Color.White), (1, Color.Clear));
        Frames(200);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Frames(100);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
