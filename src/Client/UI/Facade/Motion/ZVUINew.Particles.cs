using Client.Common;
using Client.UI.Framework.Older;
using Engine.Objects;
using Engine.Particles;
using Engine.Tweens;

namespace Client.UI.Facade;

// Particle emitters.
static partial class ZVUINew
{
    /// <summary>What TweenParticleSystemCustomData hands to the shader for the values 0, 10, ... 100.</summary>
    static readonly float[] s_customData = [0.45f, 0.33f, 0.25f, 0.16f, 0.07f, -0.02f, -0.11f, -0.20f, -0.28f, -0.36f, -0.45f];

    static AnimationCurve CustomDataCurve => field ??= new AnimationCurve(s_customData.Select(static (value, i) =>
    {
        var before = Math.Max(i - 1, 0);
        var after = Math.Min(i + 1, s_customData.Length - 1);
        var slope = (s_customData[after] - s_customData[before]) / (10 * (after - before));
        return new CurveKey(10 * i, value, slope, slope);
    }));

    /// <summary>
    /// Scales the sizes, speeds and shapes of the active emitters at and below the target, and removes their live particles.
    /// </summary>
    public static void ScaleParticles(float scale_ratio, Transform? trans, string? path = null)
    {
        foreach (var emitter in Each<ParticleEmitter>(trans, path, Reach.Active))
        {
            emitter.StartSize *= scale_ratio;
            emitter.StartSpeed *= scale_ratio;
            emitter.Gravity *= scale_ratio;
            emitter.Angle *= scale_ratio;
            emitter.Radius *= scale_ratio;
            emitter.BoxSize *= scale_ratio;
            emitter.Clear();
        }
    }

    /// <summary>A script gets the scaled range as the result.</summary>
    public static void ScaleMinMaxCurve(ref MinMax value, float scale_ratio) => value *= scale_ratio;

    /// <summary>
    /// Jumps to this share of each emitter's duration, without its delay, and plays on from there. An effect at its end only fades away.
    /// </summary>
    public static void SetParticleProgress(float progress, Transform? trans, string? path = null)
    {
        foreach (var emitter in Each<ParticleEmitter>(trans, path, Reach.All))
        {
            emitter.Delay = 0;
            emitter.Simulate(progress * emitter.Duration, withChildren: false);
            if (emitter.IsEmitting) emitter.Play();
            else emitter.Stop();                // Play would start it again
        }
    }

    public static void SetParticlesColor(string? color, Transform? trans, string? path = null) =>
        Find<ParticleEmitter>(trans, path)?.StartColor = UiUtil.IntToColor(color);

    public static void SetAllParticlesColor(string? color, Transform? trans, string? path = null)
    {
        foreach (var emitter in Each<ParticleEmitter>(trans, path, Reach.Active)) emitter.StartColor = UiUtil.IntToColor(color);
    }

    /// <summary>Drives the second component of the emitter's custom vector, by a value from 0 to 100.</summary>
    public static void TweenParticleSystemCustomData(Transform? trans, string? path, float value, float duration)
    {
        if (Find<ParticleEmitter>(trans, path) is not { } emitter) return;
        var end = CustomDataCurve.Evaluate(Math.Clamp(value, 0, 100));
        if (duration == 0) Write(emitter, end);
        else Tween.Free(emitter, static e => e.CustomData.Y, Write, end, duration);

        static void Write(ParticleEmitter target, float y) => target.CustomData = target.CustomData with { Y = y };
    }

    public static void ReplayAllParticle(Transform? trans, string? path = null)
    {
        foreach (var emitter in Each<ParticleEmitter>(trans, path, Reach.Active))
        {
            emitter.Stop();
            emitter.Play();
        }
    }

    /// <summary>Replays particles, skeletons and animators.</summary>
    public static void ReplayAllEffect(Transform? trans, string? path = null)
    {
        ReplayAllParticle(trans, path);
        ReplayAllSkeletonAnimation(trans, path);
        ReplayAllAnimation(trans, path);
    }
}
