using System.Collections;
using System.Numerics;

namespace ZorvGame;

/// <summary>
/// The view of one cast, by the rows of the skill-step table: the caster's animation and effect, the flying effects, and the hits. Slot i
/// of m_listEnt holds the handle of flying effect i (its "fly index"), or 0. IsOver tells when the view ends; hits still show after that.
/// </summary>
class CViewSkillBase(eMtType type) : CViewObject(type)
{
    /// <summary>The view's own copy of the cast command.</summary>
    public CmdFspSendSkill m_curSkillCmd = new();

    protected readonly List<SkillShowStepCsvData> m_flyData = [];
    protected CViewCreature? m_casterMt;

    /// <summary>The flying effects follow their movement records.</summary>
    protected bool m_Move = true;

    readonly CastNeeds _needs = new();
    readonly List<SkillStep> _steps = [];

    /// <summary>The fly indexes that have been made. A step and a command of the logic may both ask for the same one.</summary>
    readonly List<int> _made = [];

    SkillShowStepCsvData? m_casterData, m_hitData, m_flyHitData;
    eSkillShowType m_showType;
    float m_curSkillTime;

    /// <summary>The effect on the caster. It ends by itself, often later than the view.</summary>
    int _casterEffect;

    public CViewSkillBase() : this(eMtType.None) { }

    /// <summary>The caster's view, unless the logic has ended it.</summary>
    protected CViewCreature? LiveCaster => m_casterMt is { m_Destory: false } ? m_casterMt : null;

    /// <summary>Whether the effects come only from the logic's commands, and not from timed steps.</summary>
    public bool IsDynamicEffect() => m_mtType == eMtType.MtSkill_MultiBullet;

    public bool IsBattleEntity() => m_casterMt?.GetEnt() != null;

    public T? GetCasterEnt<T>() where T : NewEntity =>
        (m_casterMt != null ? m_casterMt.GetEnt(0) : EntityMgr.Instance.GetEnity(m_curSkillCmd.m_casterHid)) as T;

    public void SetSkillDir(Vector3 dir) => m_curSkillCmd.m_dirPos = dir;

    /// <summary>The flight time of a thrown bullet, in milliseconds.</summary>
    public void SetSkillDuration(int duration) => m_curSkillCmd.m_durationMS = duration;

    /// <summary>Gives the cast a new start and direction, and moves its first effect there if a step has made that already.</summary>
    public void Aim(Vector3 startPos, Vector3 dir)
    {
        m_curSkillCmd.m_startPos = startPos;
        SetSkillDir(dir);
        GetEnt(0)?.SetPos(startPos);
        GetEnt(0)?.SetRot(Facing.Along(dir));
    }

    /// <summary>Ends the view before its time: its effects go, and what hasn't shown yet never will.</summary>
    public void BreakOff()
    {
        _steps.Clear();
        CEffectMgr.Instance.Destroy(_casterEffect);
        m_Destory = true;
    }

    public override void Retain() => _needs.AddHolder();

    public override void Release() => _needs.RemoveHolder();

    public override void DoCmd(IFspCmdType? cmd)
    {
        if (GameServerManager.Instance.m_speedUpInLoading) return;
        base.DoCmd(cmd);
        switch (cmd)
        {
            case CmdFspSendSkill cast:
                m_curSkillCmd = cast.Copy<CmdFspSendSkill>();
                Init();
                break;
            case CmdFspDynamicEffect { bCreate: true } item: MakeOnce(item.index, item.pos); break;
            case CmdFspDynamicEffect item: RemoveEffectEnt(item.index); break;
            case CmdFspHit { bPlayer: true } hit: ShowHit(hit); break;
            case CmdFspHit hit when m_flyHitData?.effectId > 0:
                CEffectMgr.Instance.Create(m_flyHitData.effectId, hit.pos, Vector3.Zero);
                break;
        }
    }

    public override bool Update(float time, float deltaTime)
    {
        // Steps also run in the view's last frame: at a low frame rate, a cast's effect and its end fall into the same one.
        var livesOn = !IsOver;
        RunSteps(deltaTime);
        if (m_Move && m_showType is eSkillShowType.SingleBullet or eSkillShowType.MultiBullet) MoveEffects(time, deltaTime);
        return livesOn;
    }

    void RunSteps(float deltaTime)
    {
        m_curSkillTime += deltaTime;
        foreach (var step in _steps)
        {
            if (step.bEnd || m_curSkillTime < step.fBeginTime) continue;
            step.bEnd = true;
            _needs.EndStep();
            step.eventEnd(step.index);
        }
    }

    void MoveEffects(float time, float deltaTime)
    {
        for (var i = 0; i < m_listEnt.Count; i++)
        {
            if (GetEnt(i) is not { } effect || !effect.IsInited() || GetMoveInfo(i) is not { } record) continue;
            _UpdateMove(time, deltaTime, effect, record);
            if (Facing.IsDirection(record.m_dir)) effect.SetRot(Facing.Along(record.m_dir));
        }
    }

    public override void Destroy()
    {
        foreach (var handle in m_listEnt) CEffectMgr.Instance.Destroy(handle);
        m_flyData.Clear();
        _steps.Clear();
        base.Destroy();
    }

    // ---- the end of the view

    /// <summary>
    /// The logic ends a view by a command, or by removing the last effect of a cast. A view that nobody needs any more ends by itself,
    /// together with its last effect.
    /// </summary>
    bool IsOver => m_Destory || (_needs.AreMet && !HasLiveEffect());

    bool HasLiveEffect()
    {
        for (var i = 0; i < m_listEnt.Count; i++)
            if (GetEnt(i) != null) return true;
        return false;
    }

    void RemoveEffectEnt(int index)
    {
        if ((uint)index >= (uint)m_listEnt.Count || m_listEnt[index] == 0) return;
        CEffectMgr.Instance.Destroy(m_listEnt[index]);
        m_listEnt[index] = 0;
        var wasLast = _needs.RemoveEffect();

        // Each bullet has a movement record from the start, but a late one gets its effect only after the first have been removed.
        var haveAllStarted = _made.Count >= m_listMoveInfo.Count;
        if (wasLast && haveAllStarted) m_Destory = true;
    }

    // ---- the start of the cast

    void Init()
    {
        m_casterMt = m_curSkillCmd.m_casterMt as CViewCreature;
        if (m_casterMt == null || BattleTables.SkillShow(m_curSkillCmd.skillId) is not { } show) return;
        m_showType = show.showType;
        m_flyData.Clear();
        foreach (var row in BattleTables.SkillSteps(m_curSkillCmd.skillId))
        {
            if (row.step == SkillShowStepCsvData.CasterStep) m_casterData ??= row;
            else if (row.step == SkillShowStepCsvData.HitStep) m_hitData ??= row;
            else if (row.step == SkillShowStepCsvData.FlyHitStep) m_flyHitData ??= row;
            else if (row.step == SkillShowStepCsvData.FlyStep) m_flyData.Add(row);
        }
        Start(m_casterMt, m_curSkillCmd);
    }

    void Start(CViewCreature caster, CmdFspSendSkill cast)
    {
        m_curSkillTime = 0;
        if (m_casterData is not { } row) return;
        if (caster.GetEnt() is { } model)
            model.PlayAnima(model.GetReplacedAnimId(cast.skillId, FGLua.Pick(row.AnimIds)), BattleEntity.Tracked);
        AddStep(row.startTime, 0,
            _ => _casterEffect = CEffectMgr.Instance.Create(row.effectId, GetCasterEnt<NewEntity>(), (int)row.bindPoint));
        for (var i = 0; i < m_flyData.Count && !IsDynamicEffect(); i++)
            AddStep(m_flyData[i].startTime, i, index => MakeOnce(index, m_curSkillCmd.m_endPos));

        if (BattleTables.Skill(cast.skillId) is not { } skill) return;
        if (skill.isShowCastProgress)
            FG_EventSystemMgr.Instance.DispatchEvent(FG_GameEvent.BossShowCast,
                new Hashtable { ["time"] = skill.ActionTime / 1000f, ["id"] = (int)cast.m_creatureId });
        if (!cast.m_canFocus || skill is not { isCostEnergy: true, FocusMS: > 0 }) return;
        caster.TweenShowCast(cast.skillId, skill.FocusMS / 1000f);
        SceneMgr.Instance.TweenGlobalColorDark(skill.FocusMS / 1000f);
    }

    void AddStep(int milliseconds, int index, Action<int> action)
    {
        _steps.Add(new SkillStep(milliseconds * 0.001f, index, action));
        _needs.AddStep();
    }

    // ---- flying effects

    void MakeOnce(int index, Vector3 tarPos)
    {
        if (index < 0 || m_flyData.Count == 0 || _made.Contains(index)) return;
        _made.Add(index);
        CreateEffectEnt(index, tarPos);
    }

    /// <summary>Makes the effect of a fly index. It is called once for each, and only if the skill has fly rows.</summary>
    protected virtual void CreateEffectEnt(int index, Vector3 tarPos)
    {
        if (index < m_flyData.Count) CreateEffectOf(m_flyData[index], index);
    }

    /// <summary>Makes a row's effect at the start of the cast, and keeps it under the index.</summary>
    protected void CreateEffectOf(SkillShowStepCsvData row, int index)
    {
        if (row.effectId == 0) return;
        var cast = m_curSkillCmd;
        if (row.correctPos && LiveCaster is { } caster)
        {
            cast.m_startPos = caster.GetPos();
            if (caster.GetEnt(0) is { } model) cast.m_dirPos = Vector3.Transform(Vector3.UnitZ, model.GetRotateQua()) with { Y = 0 };
        }
        var handle = CEffectMgr.Instance.Create(row.effectId, cast.m_startPos, Facing.AnglesAlong(cast.m_dirPos));
        if (handle == 0) return;
        while (m_listEnt.Count <= index) m_listEnt.Add(0);
        m_listEnt[index] = handle;
        _needs.AddEffect();
    }

    // ---- hits

    /// <summary>Plain monsters flinch; heroes and bosses flash.</summary>
    void ShowHit(CmdFspHit hit)
    {
        if (m_hitData is not { } row || EntityMgr.Instance.GetEnity(hit.hid) is not { } target) return;
        if (hit.nCreatureType != CmdFspHit.PlainMonster) hit.hitMt?.DoCmd(ViewCommands.State(eMTShowState.OnHit, add: true));
        else if (target is BattleEntity model)
            model.PlayAnima(FGLua.Pick<int>(model.GetSupportedHitAnims() is { Count: > 0 } own ? own : row.AnimIds), BattleEntity.Tracked);
        var isMetal = hit is { nCreatureType: not CmdFspHit.Hero, monsterType: eMonsterType.CanDestroyedPoliceCar }
            && row.effectIdOnMetal >= 1;
        CEffectMgr.Instance.Create(isMetal ? row.effectIdOnMetal : row.effectId, target, (int)row.bindPoint);
    }
}
