using Client.Common;
using Client.Common.Behaviours;
using Client.Resources.Pools;
using Client.Services;
using Engine.Animating;
using Engine.Animating.Skeletons;
using Engine.Objects;

namespace Client.UI.Facade;

// Animators and 2D skeletons. "InChildren" means the first animator at or below the target, on an active object.
static partial class ZVUINew
{
    public static void SetAnimator(string ctl_path, Transform? trans, string? path = null) =>
        FindOrAdd<Animator>(trans, path)?.Controller = ResMgr.GetController(ctl_path) as AnimatorController;

    public static void SetAnimatorInChildren(string ctl_path, Transform? trans, string? path = null) =>
        SetAnimator(ctl_path, FindBelow<Animator>(trans, path)?.Transform ?? GetTarget(trans, path));

    /// <summary>
    /// Fires the trigger of this name and returns 0, or else plays the state of this name and returns its seconds. With addEndEvent, the
    /// clip's events are replaced by one at its end, for all who play that clip.
    /// </summary>
    public static float SetAnimatorTrigger(string param_name, Transform? trans, string? path = null, bool addEndEvent = false)
    {
        if (Controlled(Find<Animator>(trans, path)) is not { } animator) return 0;
        var name = param_name.Trim();
        if (ParameterOf(animator, name) is { } trigger)
        {
            animator.SetTrigger(trigger);
            return 0;
        }
        animator.Play(name);
        if (animator.Controller!.Clips.FirstOrDefault(candidate => NameOf(candidate) == name) is not { } clip) return 0;
        if (addEndEvent && animator.Get<ZVAnimatorEvent>() == null)
        {
            clip.Events = [new AnimationEvent { Time = clip.Length, Method = nameof(ZVAnimatorEvent.TriggerEvent) }];
            animator.SceneObject.Add<ZVAnimatorEvent>();
        }
        return GetAnimatorStateSpeed(animator, name) is not 0 and var speed ? clip.Length / speed : clip.Length;
    }

    public static float SetAnimatorTriggerInChildren(string param_name, Transform? trans, string? path = null) =>
        SetAnimatorTrigger(param_name, FindBelow<Animator>(trans, path)?.Transform);

    /// <summary>The value of the parameter "STATE_speed", or 1 if there is none.</summary>
    public static float GetAnimatorStateSpeed(Animator? anim, string stateName) =>
        ParameterOf(anim, stateName + "_speed") is { } speed ? anim!.GetFloat(speed) : 1;

    /// <summary>Whether the first layer is in this state.</summary>
    public static bool GetAnimatorStateInfo(Transform? trans, string? path, string state) =>
        Controlled(Find<Animator>(trans, path))?.Current().Name == state;

    public static void SetAnimatorBool(string param_name, bool val, Transform? trans, string? path = null) =>
        Controlled(Find<Animator>(trans, path))?.SetFlag(param_name.Trim(), val);

    public static void SetAnimatorBoolInChildren(string param_name, bool val, Transform? trans, string? path = null) =>
        SetAnimatorBool(param_name, val, FindBelow<Animator>(trans, path)?.Transform);

    /// <summary>An unknown name changes nothing.</summary>
    public static void SetAnimatorInteger(string param_name, int value, Transform? trans, string? path = null)
    {
        if (Find<Animator>(trans, path) is { } animator && ParameterOf(animator, param_name) is { } name) animator.SetInt(name, value);
    }

    public static void SetAnimatorIntegerInChildren(string param_name, int value, Transform? trans, string? path = null) =>
        SetAnimatorInteger(param_name, value, FindBelow<Animator>(trans, path)?.Transform);

    public static void SetAnimatorSpeedInChildren(float speed, Transform? trans, string? path = null) =>
        Controlled(FindBelow<Animator>(trans, path))?.Speed = speed;

    /// <param name="update_mode">0 follows the frames, 1 the fixed steps, 2 unscaled time.</param>
    public static void SetAnimatorUpdateMode(int update_mode, Transform? trans, string? path = null)
    {
        if (Find<Animator>(trans, path) is { } animator)
        {
            animator.FollowsFixedSteps = update_mode == 1;
            animator.IsUnscaled = update_mode == 2;
        }
    }

    public static void SetAnimatorNormalizedTime(float normalized_time, Transform? trans, string? path = null) =>
        Replay(FindBelow<Animator>(trans, path), normalized_time);

    /// <summary>Advances the first animator at or below the target now.</summary>
    public static void SetAnimatorUpdate(float delta_time, Transform? trans, string? path = null) =>
        FindBelow<Animator>(trans, path)?.Advance(delta_time);

    public static void SetAnimationProgress(float progress, bool include_children, Transform? trans, string? path = null)
    {
        foreach (var animator in Each<Animator>(trans, path, include_children ? Reach.Active : Reach.Self)) Replay(animator, progress);
    }

    /// <summary>Each animator starts the state that is named like the clip it is playing.</summary>
    public static void ReplayAllAnimation(Transform? trans, string? path = null)
    {
        foreach (var animator in Each<Animator>(trans, path, Reach.Active))
            if (PlayingClipName(animator) is { } name && animator.HasState(name)) animator.Play(name);
    }

    /// <summary>Starts the skeleton in a window anew. The action gets the animation's name at each completion.</summary>
    public static void SetSkeletonAnimationByAnimationName(string animationName, bool is_loop, Transform? trans, string? path = null,
        Action<string>? action = null)
    {
        if (Find<SkeletonGraphic>(trans, path) is not { } skeleton) return;
        skeleton.StartingAnimation = animationName;
        skeleton.StartingLoop = is_loop;
        skeleton.StartAnew().Completed = ScriptCallbacks.UntilReload(() => action?.Invoke(animationName));
    }

    public static void ReplayAllSkeletonAnimation(Transform? trans, string? path = null)
    {
        foreach (var skeleton in Each<SkeletonAnimation>(trans, path, Reach.Active))
            if (skeleton.Player is { Name: not "" } player) player.SetAnimation(player.Name, player.Loops);
    }

    /// <summary>The name of the clip that the first layer plays; null if it plays none.</summary>
    internal static string? PlayingClipName(Animator animator)
    {
        if (Controlled(animator)?.Controller!.Layers is not [var layer, ..]) return null;
        var current = animator.Current().Name;
        return Array.Find(layer.States, state => state.Name == current)?.Clip is { } clip ? NameOf(clip) : null;
    }

    static Animator? Controlled(Animator? animator) => animator != null && animator.Controller != null ? animator : null;

    /// <summary>The parameter's name as the controller spells it; null if it has none. Blanks around either name don't count.</summary>
    static string? ParameterOf(Animator? animator, string name)
    {
        foreach (var parameter in Controlled(animator)?.Controller!.Parameters ?? [])
            if (parameter.Name.AsSpan().Trim().SequenceEqual(name.AsSpan().Trim())) return parameter.Name;
        return null;
    }

    static string NameOf(AnimationClip clip) => Path.GetFileName(clip.Name).Trim();

    static void Replay(Animator? animator, float normalizedTime)
    {
        if (Controlled(animator)?.Current().Name is { Length: > 0 } state) animator!.Play(state, 0, normalizedTime);
    }
}
