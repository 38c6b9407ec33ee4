using Client.Common;
using Engine.Animating;
using Engine.Objects;
using Engine.Tweens;

namespace ZorvGame;

/// <summary>The model of a hero or monster. It plays animations by their ids in the animator parameter table.</summary>
sealed class BattleEntity : BoneEntity
{
    /// <summary>An end callback for actions that need only be tracked, so that they can refuse interruptions.</summary>
    public static readonly Action Tracked = static () => { };

    const string UpperBodyParameter = "upperbody";
    const int UpperBodyLayer = 1;

    /// <summary>The controlled hero has begun to move before his model was there.</summary>
    public bool masterNeedCache;

    readonly List<int> _supportedHitAnimList = [];
    readonly Dictionary<string, SmoothedFloat> doTweenDic = [];
    int _replacedSkillId, _replacedAnimid;
    SceneObject? _fixedShadow;

    sealed class SmoothedFloat(Animator animator, string name)
    {
        public Tween Tween;

        public float Value
        {
            get => animator.GetFloat(name);
            set => animator.SetFloat(name, value);
        }
    }

    protected override void UpdateBaseInfo(Resource resource)
    {
        _fixedShadow = m_transform != null ? Util.GetTrans(m_transform, "Shadow")?.SceneObject : null;
        base.UpdateBaseInfo(resource);
        if (!masterNeedCache) return;
        masterNeedCache = false;
        EnableMix(true);
        SetFloat(ForwardParameter, 5, 0.5f);
    }

    protected override void SetBaseInfo()
    {
        base.SetBaseInfo();
        SetFixedShadowActive(Client.Inst()?.OpenRealtimeShadow != true);
    }

    public override void OnRemoved()
    {
        base.OnRemoved();
        foreach (var smoothed in doTweenDic.Values) smoothed.Tween.Kill();
        _supportedHitAnimList.Clear();
        m_dead = false;
        masterNeedCache = false;
        _replacedSkillId = 0;
        _replacedAnimid = 0;
    }

    // ---- animations by id

    /// <summary>A moving model plays the animation with its upper body, if that layer has it. A dead one plays nothing.</summary>
    /// <param name="active">The value for an animation that is a flag.</param>
    public void PlayAnima(int animId, Action? endCallback = null, bool active = true)
    {
        if (PlayableRow(animId) is not { } row) return;
        if (row.ParaName == "null")
        {
            Debuger.LogError("PlayAnima ", "Para is Error = null  id={0} state={1}", animId, row.StateNames.FirstOrDefault());
            return;
        }
        var isUpperBody = HasAnimatorBlendTree && cacheAnimator!.GetFlag(UpperBodyParameter)
            && FindMissingState(row.StateNames, UpperBodyLayer) == null;
        if (HasAnimatorBlendTree && !isUpperBody && animId == SMtCreatureAnima.ANIMA_DIE) SetLayerWeight(UpperBodyLayer, 0);
        var layer = isUpperBody ? UpperBodyLayer : 0;
        if (row.ParaType == (int)AnimParaType.Bool) PlayAnimatorBool(animId, active, layer, endCallback);
        else if (row.ParaType == (int)AnimParaType.Trigger) PlayAnimatorTrigger(animId, layer, endCallback);
    }

    public void PlayAnimatorBool(int animId, bool active, int layer, Action? endCallback) =>
        Start(animId, AnimParaType.Bool, active, layer, endCallback);

    public void PlayAnimatorTrigger(int animId, int layer, Action? endCallback) =>
        Start(animId, AnimParaType.Trigger, true, layer, endCallback);

    /// <summary>Undoes a death: the model stands up, and takes animations again.</summary>
    public void ReturnToLife()
    {
        if (!m_dead) return;
        m_dead = false;
        EndActions();
        if (PlayableRow(SMtCreatureAnima.ANIMA_DIE) is { } death) SetBool(death.ParaName, false);
        if (HasAnimatorBlendTree) SetLayerWeight(UpperBodyLayer, 1);
    }

    void Start(int animId, AnimParaType type, bool value, int layer, Action? ended)
    {
        if (PlayableRow(animId) is { } row)
            PlayAnimatorByPara(row.ParaName, type, value, row.StateNames, layer, row.CanInterrupt, row.StateNamesType == 1, null, ended);
    }

    AnimatorParaCSV? PlayableRow(int animId) => m_dead || cacheAnimator == null ? null : BattleTables.Animation(animId);

    public void ReplaceSkillAnimId(int skillId, int animId)
    {
        _replacedSkillId = skillId;
        _replacedAnimid = animId;
    }

    public int GetReplacedAnimId(int skillId, int animId) =>
        _replacedSkillId != 0 && _replacedSkillId == skillId ? _replacedAnimid : animId;

    /// <summary>While the list isn't empty, hits play one of these instead of the skill's own hit animation.</summary>
    public void SetSupportedHitAnims(ReadOnlySpan<int> animIds)
    {
        _supportedHitAnimList.Clear();
        _supportedHitAnimList.AddRange(animIds);
    }

    public List<int> GetSupportedHitAnims() => _supportedHitAnimList;

    // ---- parameters

    /// <summary>Tweens a float parameter to the value, over this many seconds.</summary>
    public void SetFloat(string name, float value, float duration)
    {
        if (cacheAnimator == null) return;
        if (!doTweenDic.TryGetValue(name, out var smoothed))
        {
            smoothed = new SmoothedFloat(cacheAnimator, name);
            doTweenDic[name] = smoothed;
        }

        // The old tween goes even if the value is right for now, or a move that stops in its first frame would run on the spot.
        smoothed.Tween.Kill();
        if (smoothed.Value != value)
            smoothed.Tween = Tween.Of(smoothed, static s => s.Value, static (s, v) => s.Value = v, value, duration).SetOwner(cacheAnimator);
    }

    public void SetBool(string name, bool value) => cacheAnimator?.SetFlag(name, value);

    public void SetTrigger(string name) => cacheAnimator?.SetTrigger(name);

    public void SetInt(string name, int value) => cacheAnimator?.SetInt(name, value);

    /// <summary>While this is on, animations go to the upper body and leave the legs to the movement.</summary>
    public void EnableMix(bool enable) => SetBool(UpperBodyParameter, enable);

    public void SetFixedShadowActive(bool active)
    {
        if (_fixedShadow != null) _fixedShadow.Active = active;
    }
}
