using Client.Presentation.Quality;
using Engine;
using Engine.Animating;
using Engine.Frames;
using Engine.Particles;

namespace ZorvGame;

/// <summary>
/// The object of an effect. When it is taken from the pool, it restarts its particles and its animators' state "paowuxian".
/// </summary>
sealed class EffectEntity : NewEntity
{
    const string PlayState = "paowuxian";

    readonly List<ParticleEmitter> m_listParticle = [];
    readonly List<Animator> m_listAnimation = [];

    protected override void UpdateBaseInfo(Resource resource)
    {
        base.UpdateBaseInfo(resource);
        if (m_object == null) return;
        m_object.GetAllBelow(m_listParticle);
        m_object.GetAllBelow(m_listAnimation);
        if (!DeviceManager.IsHighLevel() || Clock.Scale > 1) m_object.Transform.Find("high")?.SceneObject.Active = false;
    }

    public override void Revive(int handle, Action<NewEntity>? ready, EntityBaseInfo info)
    {
        base.Revive(handle, ready, info);
        Play(true);
    }

    public override void Stop()
    {
        base.Stop();
        Play(false);
    }

    /// <summary>False also removes the particles that are in the air.</summary>
    public void Play(bool play)
    {
        foreach (var emitter in m_listParticle)
        {
            if (emitter == null) Log.Error("fight", "特效粒子为空：" + m_entityInfo.m_resID);
            else if (play) emitter.Play();
            else
            {
                emitter.Stop();
                emitter.Clear();
            }
        }
        foreach (var animator in m_listAnimation)
        {
            if (animator == null) Log.Error("fight", "特效动画为空：" + m_entityInfo.m_resID);
            else if (play) animator.Play(PlayState);
        }
    }
}
