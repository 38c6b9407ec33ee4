using System.Numerics;
using Engine;
using Engine.Animating;
using Engine.Objects;

namespace ZorvGame;

/// <summary>
/// An animated model. It finds bones by name, carries the effects that are bound to it, and reports the end of animations.
/// </summary>
class BoneEntity : NewEntity
{
    public enum AnimParaType { None, Bool, Trigger }

    public enum PlayAnimStep { ReadyEnter, InState, Finish }

    /// <summary>The normalised time past which an action counts as played out.</summary>
    const float maxNormalizedTime = 1.05f;

    protected const string ForwardParameter = "forward";

    public Animator? cacheAnimator;

    /// <summary>The controller blends the movement by "forward", and has layer 1 for the upper body.</summary>
    public bool HasAnimatorBlendTree;

    readonly List<NewEntity> m_bindObject = [];
    readonly Dictionary<string, Transform> m_dicBone = [];

    /// <summary>The tracked actions, by layer.</summary>
    readonly List<AnimActionInfo>[] curAnimatorActionInfos = [[], []];

    List<Transform>? m_bones;
    bool isPlay;
    float preSpeed = 1;

    /// <summary>The model has loaded and has an animator with a controller.</summary>
    public bool IsValid { get; private set; }

    protected override void UpdateBaseInfo(Resource resource)
    {
        base.UpdateBaseInfo(resource);
        if (m_object == null) return;
        var animator = m_object.GetBelow<Animator>();
        if (animator == null) Log.Error("fight", "找不到的动作对象:" + m_entityInfo.m_resID);
        else if (animator.Controller == null) Debuger.LogError("", "runtimeAnimatorController null:" + m_entityInfo.m_resID);
        else
        {
            cacheAnimator = animator;
            HasAnimatorBlendTree = animator.HasParameter(ForwardParameter);
            isPlay = true;
            IsValid = true;
            animator.Enabled = m_entityInfo.m_active;
        }
    }

    public override void Revive(int handle, Action<NewEntity>? ready, EntityBaseInfo info)
    {
        // The animator restarts before the entity is placed, because its rest pose may move the root.
        if (cacheAnimator != null)
        {
            cacheAnimator.Restart();
            cacheAnimator.Speed = 1;
            preSpeed = 1;
            isPlay = true;
        }
        base.Revive(handle, ready, info);
    }

    public override void OnRemoved()
    {
        base.OnRemoved();
        EndActions();
        for (var i = m_bindObject.Count - 1; i >= 0; i--) CEffectMgr.Instance.Destroy(m_bindObject[i].m_hid);
        m_bindObject.Clear();
    }

    public override void Update(float time, float deltaTime)
    {
        base.Update(time, deltaTime);
        if (isPlay && cacheAnimator != null) _UpdateAnima(cacheAnimator);
    }

    /// <summary>Also shows or hides the bound entities, and switches the animator on or off.</summary>
    public override void SetShow(bool bActive, bool bStop = false)
    {
        base.SetShow(bActive, bStop);
        foreach (var bound in m_bindObject)
        {
            if (bActive && !bound.GetActive() && bound.m_entityInfo.m_parent != null) bound.SetLocalPos(Vector3.Zero);
            bound.SetShow(bActive, bStop);
        }
        if (cacheAnimator != null) cacheAnimator.Enabled = bActive;
    }

    // ---- bones

    /// <summary>Among equal names the last in the tree wins. The model's root is never found.</summary>
    public Transform? GetBone(string? name)
    {
        if (m_object == null || name is null or "" or "0") return null;
        if (m_dicBone.TryGetValue(name, out var bone)) return bone;
        if (m_bones == null)
        {
            m_bones = [];
            m_object.GetAllBelow(m_bones);
        }
        for (var i = m_bones.Count - 1; i > 0; i--)
        {
            bone = m_bones[i];
            if (bone == null || bone.Name != name) continue;
            m_dicBone[name] = bone;
            return bone;
        }
        return null;
    }

    /// <summary>A bound entity is shown and hidden with the model. A bound effect is destroyed when the model is removed.</summary>
    public void AddBindObject(NewEntity entity) => m_bindObject.Add(entity);

    public void RemoveBindObject(NewEntity entity) => m_bindObject.Remove(entity);

    // ---- the animator

    /// <summary>Pauses or resumes the animator and the tracking of actions.</summary>
    public void Play(bool play)
    {
        if (cacheAnimator == null || play == isPlay) return;
        if (!play) preSpeed = cacheAnimator.Speed;
        cacheAnimator.Speed = play ? preSpeed : 0;
        isPlay = play;
    }

    /// <summary>While the model is paused, the speed waits for the resume.</summary>
    public void SetSpeed(float speed)
    {
        preSpeed = speed;
        if (isPlay && cacheAnimator != null) cacheAnimator.Speed = speed;
    }

    public void SetLayerWeight(int layer, float weight) => cacheAnimator?.SetLayerWeight(layer, weight);

    /// <summary>Returns whether the action has started. It is tracked only if it has a callback.</summary>
    public bool PlayAnimatorBool(string paraName, bool value, string[] stateNames, int layer, bool canInterrupt, bool isInterruptDiffSelf,
        AnimEndEvent? endEvent) =>
        PlayAnimatorByPara(paraName, AnimParaType.Bool, value, stateNames, layer, canInterrupt, isInterruptDiffSelf, endEvent);

    public bool PlayAnimatorTrigger(string paraName, string[] stateNames, int layer, bool canInterrupt, bool isInterruptDiffSelf,
        AnimEndEvent? endEvent) =>
        PlayAnimatorByPara(paraName, AnimParaType.Trigger, true, stateNames, layer, canInterrupt, isInterruptDiffSelf, endEvent);

    protected bool PlayAnimatorByPara(
        string paraName, AnimParaType type, bool value, string[] stateNames, int layer, bool canInterrupt, bool isInterruptDiffSelf,
        AnimEndEvent? endEvent, Action? ended = null)
    {
        if (cacheAnimator == null || (uint)layer >= (uint)curAnimatorActionInfos.Length) return false;
        if (FindMissingState(stateNames, layer) is { } missing)
        {
            Debuger.LogError("", "{0}在控制器{1} {2}层没有动画名{3} ", m_object!.Name, cacheAnimator.Name, layer, missing);
            return false;
        }
        var actions = curAnimatorActionInfos[layer];
        if (actions.Exists(static action => action.IsActive && !action.canInterrupt)) return false;
        if (type is not (AnimParaType.Bool or AnimParaType.Trigger))
        {
            Debuger.LogError("Animator", "播放动画只支持bool和trigger");
            return false;
        }
        foreach (var waiting in actions)
            if (waiting.step == PlayAnimStep.ReadyEnter && waiting.paraName == paraName) waiting.step = PlayAnimStep.Finish;
        cacheAnimator.SetFlag(paraName, value);
        if (endEvent == null && ended == null) return true;

        var action = actions.Find(static action => !action.IsActive);
        if (action == null)
        {
            action = new AnimActionInfo();
            actions.Add(action);
        }
        action.layer = layer;
        action.paraName = paraName;
        action.paraType = type;
        action.stateNames = stateNames;
        action.canInterrupt = canInterrupt;
        action.isInterruptDiffSelf = isInterruptDiffSelf;
        action.endEvent = endEvent;
        action.Ended = ended;
        action.step = PlayAnimStep.ReadyEnter;
        action.completeType = AnimActionInfo.NotEnded;
        return true;
    }

    protected string? FindMissingState(string[] stateNames, int layer)
    {
        foreach (var state in stateNames)
            if (!cacheAnimator.HasAnimState(state, layer)) return state;
        return null;
    }

    /// <summary>Drops all tracked actions without calling back.</summary>
    protected void EndActions()
    {
        foreach (var actions in curAnimatorActionInfos)
            foreach (var action in actions)
            {
                action.step = PlayAnimStep.Finish;
                action.endEvent = null;
                action.Ended = null;
                action.preIsInstranstion = false;
            }
    }

    void _UpdateAnima(Animator animator)
    {
        foreach (var actions in curAnimatorActionInfos)
        {
            // By index, because an end callback may start the next action.
            for (var i = 0; i < actions.Count; i++)
                if (actions[i].IsActive) Check(actions[i], animator.Current(actions[i].layer), animator.IsInTransition(actions[i].layer));
        }
    }

    static void Check(AnimActionInfo action, AnimatorStateInfo state, bool isInTransition)
    {
        var hasArrived = action.preIsInstranstion && !isInTransition;
        var isOwnState = state.IsStateNames(action.stateNames);
        action.preIsInstranstion = isInTransition;
        if (action.step == PlayAnimStep.ReadyEnter)
        {
            if (!hasArrived || !isOwnState) return;
            action.step = PlayAnimStep.InState;
            action.preNameHash = state.Name.GetHashCode();
            return;
        }
        if (!isOwnState) action.completeType = AnimActionInfo.LeftItsStates;
        else if (state.NormalizedTime > maxNormalizedTime) action.completeType = AnimActionInfo.PlayedOut;
        else if (hasArrived && (action.isInterruptDiffSelf || state.Name.GetHashCode() == action.preNameHash))
            action.completeType = AnimActionInfo.Interrupted;
        else return;

        var endEvent = action.endEvent;
        var ended = action.Ended;
        action.step = PlayAnimStep.Finish;
        action.endEvent = null;
        action.Ended = null;
        endEvent?.Invoke(action);
        ended?.Invoke();
    }
}
