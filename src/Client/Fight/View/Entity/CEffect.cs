namespace ZorvGame;

/// <summary>One playing row of the effect table: its entity, its sound and its lifetime, which starts when the entity has loaded.</summary>
sealed class CEffect
{
    /// <summary>The follow type that keeps an effect at a model's feet. Any other keeps it at the head.</summary>
    public const int FollowFeet = 1, FollowHead = 2;

    /// <summary>The handle of the effect and of its entity.</summary>
    public readonly int Handle;
    public readonly NewEntity m_ent;

    /// <summary>The model to which the effect is bound, or which it follows.</summary>
    public BoneEntity? m_parentEnt;
    public int m_followType;

    readonly float m_maxTime;
    readonly bool m_bAutoDel;
    readonly int _sound;
    float m_curTime;
    bool m_isFinish;

    /// <param name="lifeTime">Seconds; 0 or less takes the row's.</param>
    public CEffect(EffectCsvData row, EntityBaseInfo info, float lifeTime, Action<NewEntity>? ready)
    {
        info.m_resID = row.resId;
        info.m_ilayer = (int)eEntityLayer.eEL_Effect;
        Handle = EntityMgr.Instance.CreateEntity(eEntityType.eEffectEntity, info, ready);
        m_ent = EntityMgr.Instance.GetEnity(Handle)!;
        m_maxTime = lifeTime > 0 ? lifeTime : row.lifeTime;
        m_bAutoDel = m_maxTime != 0;
        if (GameServerManager.Instance?.m_speedUpInLoading == true || GameClientMgr.Instance.IsStopping) return;
        if (row.shakeCamera > 0) CameraMgr.Instance.ShakeCamera(row.shakeCamera);
        _sound = SoundMgr.Instance.PlaySound(row.soundId, m_ent.GetPos(), null);
    }

    /// <summary>
    /// The effect's sound. It is looked up by its handle, because a sound that has ended is pooled and may be playing for somebody else.
    /// </summary>
    public NewEntity? m_soundEnt => _sound == 0 ? null : EntityMgr.Instance.GetEnity(_sound);

    public NewEntity GetEntity() => m_ent;

    /// <summary>Also true if the entity has failed to load, or was removed directly through EntityMgr.</summary>
    public bool IsFinish() => m_isFinish || m_ent.m_hid != Handle || m_ent.HasFailed;

    public void Update(float time, float deltaTime)
    {
        if (!m_ent.IsInited()) return;
        if (m_bAutoDel)
        {
            m_curTime += deltaTime;
            if (m_curTime >= m_maxTime) m_isFinish = true;
        }
        m_soundEnt?.SetPos(m_ent.GetPos());
    }

    public void SetShow(bool show) => m_ent.SetShow(show);

    /// <summary>Attaches the effect to a bone of the model with this handle; without that bone, moves it to the model.</summary>
    public void SetBind(int modelHandle, string? bindPoint)
    {
        if (EntityMgr.Instance.GetEnity(modelHandle) is not { } model) return;
        if (model is BoneEntity boned && boned.GetBone(bindPoint) is { } bone)
        {
            m_ent.SetParent(bone);
            BindTo(boned);
        }
        else m_ent.SetPos(model.GetPos());
    }

    /// <summary>Makes the effect hide, show and end with the model.</summary>
    public void BindTo(BoneEntity model)
    {
        m_parentEnt?.RemoveBindObject(m_ent);
        m_parentEnt = model;
        model.AddBindObject(m_ent);
    }

    public void Destory()
    {
        m_parentEnt?.RemoveBindObject(m_ent);
        m_parentEnt = null;
        EntityMgr.Instance.RemoveEntity(Handle);
        SoundMgr.Instance.Remove(_sound);
    }
}
