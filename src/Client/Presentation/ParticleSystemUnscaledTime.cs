using Engine.Animating;
using Engine.Objects;
using Engine.Particles;

namespace Client.Presentation;

/// <summary>
/// Sets the speed and the kind of time for all emitters and animators below it. Disabling it resets both settings to their defaults.
/// ResMgr disables it on low-level devices.
/// </summary>
sealed class ParticleSystemUnscaledTime : Behaviour
{
    [Setting] float m_speed = 1;
    [Setting] bool m_use_unscaled_time;

    readonly List<ParticleEmitter> particles = [];
    readonly List<Animator> animators = [];

    public float Speed
    {
        get => m_speed;
        set
        {
            m_speed = value;
            foreach (var emitter in particles) emitter.Speed = value;
            foreach (var animator in animators) animator.Speed = value;
        }
    }

    public bool UseUnscaledTime
    {
        get => m_use_unscaled_time;
        set
        {
            m_use_unscaled_time = value;
            foreach (var emitter in particles) emitter.IsUnscaled = value;
            foreach (var animator in animators) animator.IsUnscaled = value;
        }
    }

    /// <summary>Applies both settings again.</summary>
    public void Refresh()
    {
        Speed = m_speed;
        UseUnscaledTime = m_use_unscaled_time;
    }

    /// <summary>Takes in the emitters and animators of an object that was created below this one later.</summary>
    public void OnChildCreated(SceneObject child)
    {
        Collect(child, particles);
        Collect(child, animators);
        Refresh();
    }

    protected override void Awake()
    {
        Collect(SceneObject, particles);
        Collect(SceneObject, animators);
    }

    protected override void OnEnable() => Refresh();

    protected override void OnDisable()
    {
        Speed = 1;
        UseUnscaledTime = false;
    }

    static void Collect<T>(SceneObject root, List<T> known) where T : Component
    {
        using var found = PooledList<T>.Rent();
        root.GetAllBelow(found.Items);
        known.RemoveAll(static item => !item.IsAlive());
        known.AddRange(found.Items);
    }
}
