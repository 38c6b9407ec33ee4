using Engine.Frames;
using Engine.Objects;
using Engine.Particles;

namespace Client.Presentation;

/// <summary>Advances the emitters below it by real time, in place of the frame's time. ResMgr disables it on low-level devices.</summary>
sealed class ParticleIgnoreTimeScale : Behaviour
{
    readonly List<ParticleEmitter> particles = [];
    double lastTime;

    protected override void Awake() => SceneObject.GetAllBelow(particles);

    // A pooled effect must not catch up on the time that it lay in the pool.
    protected override void OnEnable() => lastTime = Clock.RealTime;

    protected override void FirstStep() => lastTime = Clock.RealTime;

    protected override void Step()
    {
        var now = Clock.RealTime;
        foreach (var emitter in particles)
            if (emitter.IsAlive()) emitter.Simulate((float)(now - lastTime), withChildren: false, restart: false);
        lastTime = now;
    }
}
