using Engine.Animating;
using Engine.Objects;

namespace Client.Presentation;

/// <summary>Runs its object's animator on unscaled time while it is idle.</summary>
sealed class AnimatorActionIgnoreTimeScale : Behaviour
{
    /// <summary>The idle state's name. It is no hash, because the engine finds states by name.</summary>
    public const string IDLE_HASH = "Idle";

    Animator? ani;

    /// <summary>When true, every state runs on unscaled time.</summary>
    [Setting] public bool ApplyToAllAction { get; set; }

    protected override void FirstStep() => ani = Get<Animator>();

    protected override void Step() => ani?.IsUnscaled = ApplyToAllAction || ani.Current().Name == IDLE_HASH;
}
