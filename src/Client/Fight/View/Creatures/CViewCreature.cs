using System.Numerics;
using Client.Common;
using Client.Presentation.Props;
using Engine;
using Engine.Objects;

namespace ZorvGame;

/// <summary>
/// The view of a hero or monster: its model, its head bar and its lasting effects. The model may load after the first commands.
/// </summary>
sealed partial class CViewCreature : CViewObject
{
    const int CastRingEffect = 310000104;

    /// <summary>Two birth animations are animator flags, not rows of the animation table.</summary>
    const int BornFlagAnimation = 1, ShowFlagAnimation = 30;

    /// <summary>Null for the head type None.</summary>
    public CThingHead? m_head;
    public MtCreatureInfo m_mtInfo = new();
    public bool m_bDead, m_bShowCmap, m_bTeam;

    Action? entityLoadCb;
    int m_CastEffectHid;

    /// <summary>A barrier's model gets this tag back before it goes into the pool.</summary>
    Tag? _tagBeforeBarrier;

    /// <summary>The seconds that are left of the cast highlight.</summary>
    float ColorRestTime;

    /// <summary>The skill whose cast is or was highlighted.</summary>
    public int CurSkillId { get; private set; }

    bool IsLoaded => GetEnt(0)?.IsInited() == true;

    /// <summary>The model, unless it is of another kind.</summary>
    public BattleEntity? GetEnt() => GetEnt(0) as BattleEntity;

    public SceneObject? GetObject() => GetEnt(0)?.m_object;

    public int GetResId() => GetEnt(0)?.GetResource()?.m_resInfo.nResID ?? 0;

    // ---- creation

    /// <summary>Loads the model. The callback runs in a later frame step.</summary>
    public void Create(MtCreatureInfo mtInfo, Action? onEntityLoad)
    {
        Begin(mtInfo, onEntityLoad);
        var info = new EntityBaseInfo
        {
            m_resID = mtInfo.resId, m_vPos = mtInfo.startPos, m_vRotate = mtInfo.startDir, m_vScale = mtInfo.bodyScale,
            m_ilayer = (int)eEntityLayer.eEL_Dynamic,
        };
        AddEnt(EntityMgr.Instance.CreateEntity(mtInfo.entityType, info, OnEntityLoaded));
        PlayBornEffect();
    }

    /// <summary>Takes over a model that has loaded. The callback runs at once.</summary>
    public void Create(MtCreatureInfo mtInfo, NewEntity ent, Action? onEntityLoad)
    {
        Begin(mtInfo, onEntityLoad);
        AddEnt(ent.m_hid);
        OnEntityLoaded(ent);
        PlayBornEffect();
    }

    void Begin(MtCreatureInfo mtInfo, Action? onEntityLoad)
    {
        m_mtInfo = mtInfo;
        entityLoadCb = onEntityLoad;
        if (mtInfo.headType != eShowHeadType.None) m_head = new CThingHead(mtInfo.headType, mtInfo.objId);
        m_head?.SetPortrait(mtInfo.PortraitId, isLeader: m_bMaster);
        AddMoveInfo();
    }

    void PlayBornEffect()
    {
        if (m_mtInfo.bornEffect > 0) CEffectMgr.Instance.Create(m_mtInfo.bornEffect, m_mtInfo.startPos, m_mtInfo.startDir);
    }

    void OnEntityLoaded(NewEntity entity)
    {
        EntityMgr.Instance.m_entIdToObjId[entity.m_hid] = m_mtInfo.objId;
        entity.m_object?.Get<EntityData>()?.Hid = entity.m_hid;
        entity.m_headPos = m_mtInfo.headPos;
        SetHpAndCamp();
        if (Facing.IsDirection(GetDir())) entity.SetDirection(Facing.AnglesAlong(GetDir()));
        entity.SetScale(m_mtInfo.bodyScale);
        if (entity is BattleEntity model) PlayBirth(model, m_mtInfo.dAnimaId);
        if (m_bMaster) Client.Inst()?.SetRealtimeShadowFollowTarget(entity.m_object);
        if (m_mtInfo.monsterType == eMonsterType.CanDestroyedPoliceCar) entity.SetColor(Color.White);
        ShowWaitingBuffs();

        var loaded = entityLoadCb;
        var move = moveCache;
        var life = lifeCache;
        entityLoadCb = null;
        moveCache = null;
        lifeCache = null;
        loaded.CallAll(nameof(entityLoadCb));
        if (move != null) DoCmd(move);
        if (life != null) DoCmd(life);
    }

    static void PlayBirth(BattleEntity model, int animId)
    {
        if (animId is BornFlagAnimation or ShowFlagAnimation) model.SetBool(animId == BornFlagAnimation ? "born" : "show", true);
        else if (animId != SMtCreatureAnima.ANIMA_NONE) model.PlayAnima(animId);
    }

    // ---- each frame

    public override bool Update(float time, float deltaTime)
    {
        if (GetEnt(0) is not { } entity) return !m_Destory;
        _UpdateRotate(entity, deltaTime);
        if (m_state == eMTState.Move && !m_bDead) _UpdateMove(time, deltaTime);
        else if (_isArriving) Arrive(entity, deltaTime);
        if (GetMoveInfo(0) is { m_teleport: true } record && entity.IsInited())
        {
            record.m_teleport = false;
            entity.SetPos(record.m_pos);
        }

        // The bar and the listener come after the move, or they would trail the model by a frame.
        if (entity.m_headPos != 0) m_head?.UpdatePos(entity.GetPos() + new Vector3(0, entity.m_headPos, 0));
        if (m_bMaster && !m_bDead) CameraMgr.Instance.SetAudioListenerPos(entity.GetRealPos());
        UpdateColor(time, deltaTime);
        return !m_Destory;
    }

    /// <summary>The effects that are bound to the model end with it.</summary>
    public override void Destroy()
    {
        CEffectMgr.Instance.Destroy(m_deadEffectHid);
        foreach (var buff in m_dicBuff.Values) CEffectMgr.Instance.Destroy(buff.Handle);
        m_dicBuff.Clear();
        m_head?.RemoveHead();
        if (_tagBeforeBarrier is { } tag && IsLoaded) GetObject()!.Tag = tag;
        m_deadEffectHid = 0;
        m_head = null;
        moveCache = null;
        lifeCache = null;
        base.Destroy();
    }

    // ---- the highlight of an ultimate's caster

    /// <summary>Keeps the creature bright for this many seconds, with a ring under it.</summary>
    public void TweenShowCast(int skillId, float duration)
    {
        ColorRestTime = duration;
        CurSkillId = skillId;
        GetEnt(0)?.TweenLight();
        m_head?.PlayShowCast(skillId);
        CEffectMgr.Instance.Destroy(m_CastEffectHid);
        m_CastEffectHid = CEffectMgr.Instance.Create(CastRingEffect, GetEnt(0), (int)SBindPont.eBindType.Shadow);
    }

    public void TweenHideCast()
    {
        GetEnt(0)?.TweenNormal();
        m_head?.PlayHideCast();
        CEffectMgr.Instance.Destroy(m_CastEffectHid);
    }

    public void UpdateColor(float time, float deltaTime)
    {
        if (ColorRestTime <= 0) return;
        ColorRestTime -= deltaTime;
        if (ColorRestTime <= 0) TweenHideCast();
    }

    // ---- the model

    public void SetMaster(bool bMaster) => m_bMaster = bMaster;

    public void SetScale(float x, float y, float z) => GetEnt(0)?.SetScale(new Vector3(x, y, z));

    /// <summary>Sets the speed of the animations; 1 is normal.</summary>
    public void SetAccelerate(float speed) => GetEnt()?.SetSpeed(speed);

    /// <summary>A model that is shown again comes back from its hiding place to the logic's position.</summary>
    public void SetShow(bool show)
    {
        if (GetEnt(0) is not { } entity) return;
        if (show && !entity.GetActive()) entity.SetPos(GetPos());
        entity.SetShow(show, bStop: true);
    }

    /// <summary>
    /// Makes a loaded model an obstacle, with this local place, yaw in degrees and scale. One that is still loading stays as it is.
    /// </summary>
    public void SetBarrierData(Vector3 pos, float dir, Vector3 scale)
    {
        if (GetEnt(0) is not { m_object: { } model } entity) return;
        _tagBeforeBarrier ??= model.Tag;
        model.Tag = "Fight_Obstacle";
        entity.SetLocalPos(pos);
        entity.SetDirection(dir);
        entity.SetScale(scale);
    }

    // Scripts may call these four, which do nothing.

    public void SetShadow(NewEntity entity) { }
    public void SetCamp(NewEntity entity) { }
    public void DestoryCamp() { }
    public void ResetState() { }
}
