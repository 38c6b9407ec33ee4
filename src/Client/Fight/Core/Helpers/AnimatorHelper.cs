using Engine.Animating;

namespace ZorvGame;

static class AnimatorHelper
{
    public const float DefaultlayerWeight = -1;
    public const float DefaultCrossFadeTime = 0;

    public static bool HasAnimState(this Animator? animator, string state, int layer = 0) => animator != null
        && animator.HasState(state, layer);

    /// <summary>Whether the layer is in this state, not in a transition, and has played more than 99 % of it.</summary>
    public static bool IsAnimOver(this Animator animator, string state, int layer = 0) =>
        !animator.IsInTransition(layer) && animator.Current(layer) is { NormalizedTime: > 0.99f } current && current.Name == state;

    public static bool IsStateNames(this AnimatorStateInfo state, string[] names) => Array.IndexOf(names, state.Name) >= 0;
}
