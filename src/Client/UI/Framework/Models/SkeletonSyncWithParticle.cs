using Engine.Animating.Skeletons;
using Engine.Objects;
using Engine.Particles;

namespace Client.UI.Framework.Models;

/// <summary>Keeps the 2D skeleton on its object in step with a particle emitter of the same effect.</summary>
sealed class SkeletonSyncWithParticle : Behaviour
{
    const int SKIP_FRAME_WHEN_SYNC = 3;

    [Setting] public ParticleEmitter? particle;

    /// <summary>The seconds by which the animation leads the particles; never negative.</summary>
    [Setting] public float offset;

    SkeletonAnimation? skeletonAnimation;
    float particleDelay;
    int _skipFrameCount;

    protected override void FirstStep()
    {
        skeletonAnimation = Get<SkeletonAnimation>();
        if (particle != null) particleDelay = particle.Delay;
        if (offset < 0) throw new InvalidOperationException("offset 必须大于或等于0");
    }

    protected override void Step()
    {
        if (_skipFrameCount > 0) _skipFrameCount--;
        else if (particle != null && skeletonAnimation != null && skeletonAnimation.Player is { Length: > 0 } player)
        {
            var wanted = (particle.Time + particleDelay + offset) % particle.Duration;
            var shown = player.Time % player.Length;
            var lag = (wanted - shown) % player.Length;
            if (Math.Abs(lag) < 0.001f) _skipFrameCount = SKIP_FRAME_WHEN_SYNC;
            else player.Advance(lag > 0 ? lag : wanted + player.Length - shown);
        }
    }
}
