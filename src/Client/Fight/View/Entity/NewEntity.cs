using System.Numerics;
using Engine;
using Engine.Drawing;
using Engine.Drawing.Lines;
using Engine.Objects;
using Engine.Rays;
using Engine.Tweens;

namespace ZorvGame;

/// <summary>
/// A model, effect or sound of the presentation: one copy of a resource. Until that has loaded, the setters only change m_entityInfo.
/// EntityMgr pools entities, so whoever may outlive one keeps its handle, not the object.
/// </summary>
partial class NewEntity
{
    protected const float PoolSeconds = 20;

    /// <summary>Where hidden entities wait.</summary>
    public static readonly Vector3 m_fastPos = new(1000, 0, 1000);

    /// <summary>The handle; 0 once the entity has been removed.</summary>
    public int m_hid;

    /// <summary>Null until the entity has loaded, and if its load has failed.</summary>
    public SceneObject? m_object;
    public Transform? m_transform;

    /// <summary>The height of the head above the entity's position.</summary>
    public float m_headPos;
    public bool m_dead;

    /// <summary>The seconds for which a pooled entity still waits for its reuse.</summary>
    public float m_destoryTime;

    public EntityBaseInfo m_entityInfo = null!;
    public eEntityType m_entityType;

    /// <summary>All renderers of the object, also the inactive ones. Some may have been destroyed since the load.</summary>
    public readonly List<Renderer> m_listRenderer = [];

    protected Resource? m_res;

    Action<NewEntity>? m_entityInitNofity;
    float m_loadProcess;
    bool m_bNeedLoadResource = true, m_LoadingDestory, m_bRevive, m_resUnloadAtOnce;
    int[]? m_orderList;

    /// <summary>These two resources are deactivated when hidden, and stay in the pool for an hour.</summary>
    public bool IsLongLived => m_entityInfo.m_resID is 500002 or 500003;

    /// <summary>The entity has no object and will never get one.</summary>
    public bool HasFailed => m_res == null || !m_bNeedLoadResource && m_object == null;

    public float GetLoadProcess() => m_loadProcess;
    public Resource? GetResource() => m_res;
    public EntityBaseInfo GetEntityBaseInfo() => m_entityInfo;
    public SceneObject? GetObject() => m_object;
    public eEntityType GetEntityType() => m_entityType;
    public bool GetActive() => m_entityInfo.m_active;
    public int GetLayer() => IsInited() ? m_entityInfo.m_ilayer : 0;
    public virtual bool IsInited() => m_object != null;

    /// <summary>Makes the entity's destruction release its resource at once, instead of five seconds later.</summary>
    public void SetResUnloadAtOnce(bool atOnce) => m_resUnloadAtOnce = atOnce;

    // ---- life cycle, driven by EntityMgr

    public void Load(int handle, Action<NewEntity>? ready, eEntityType type, EntityBaseInfo info)
    {
        m_hid = handle;
        m_entityInitNofity = ready;
        m_entityType = type;
        m_entityInfo = info;
        if (!string.IsNullOrEmpty(info.m_strName)) m_res = ResourceFactory.Instance.LoadResource(info.m_strName, ResourceLoaded);
        else if (info.m_resID != 0 && ResInfosResource.GetResInfo(info.m_resID) is { } known)
        {
            info.m_strName = known.strName;
            m_res = ResourceFactory.Instance.LoadResource(known, ResourceLoaded);
        }
    }

    void ResourceLoaded(Resource? resource)
    {
        if (resource == null) return;
        m_res = resource;
        m_bNeedLoadResource = false;
        m_loadProcess = 1;
        if (m_LoadingDestory)
        {
            Destroy();
            return;
        }
        InstantiateObject(resource);
        UpdateBaseInfo(resource);
        OnInited();
    }

    protected virtual void InstantiateObject(Resource resource)
    {
        m_object = resource.InstantiateSceneObject(null);
        m_object?.Name = resource.m_resInfo.strName;
        m_transform = m_object?.Transform;
    }

    protected virtual void UpdateBaseInfo(Resource resource)
    {
        if (m_object == null) return;
        m_object.GetAllBelow(m_listRenderer, activeOnly: false);
        SetBaseInfo();
    }

    /// <summary>Applies m_entityInfo to the object.</summary>
    protected virtual void SetBaseInfo()
    {
        var info = m_entityInfo;
        SetPos(info.m_vPos);
        SetParent(info.m_parent, bResetAngle: true);
        SetDirection(info.m_vRotate);
        SetScale(info.m_vScale);
        SetShow(info.m_active);
        SetOrder(info.m_order);
        SetLayer(info.m_ilayer);
    }

    protected virtual void OnInited()
    {
        var ready = m_entityInitNofity;
        m_entityInitNofity = null;
        ready?.Invoke(this);
    }

    /// <summary>Takes a pooled entity back into use. The callback runs in its next step.</summary>
    public virtual void Revive(int handle, Action<NewEntity>? ready, EntityBaseInfo info)
    {
        if (m_res == null) return;
        info.m_strName ??= m_entityInfo.m_strName;
        m_hid = handle;
        m_entityInitNofity = ready;
        m_entityInfo = info;
        m_bRevive = true;
        SetBaseInfo();
    }

    public virtual void Update(float time, float deltaTime)
    {
        if (m_bNeedLoadResource && m_res != null) m_loadProcess = m_res.m_fDownLoadProcess;
        if (!m_bRevive) return;
        m_bRevive = false;
        OnInited();
    }

    /// <summary>Undoes what the last user has started, before the entity is pooled or destroyed. It still has its handle.</summary>
    public virtual void OnRemoved()
    {
        m_entityInitNofity = null;
        m_bRevive = false;
        m_headPos = 0;
        ResetLook();
        if (m_transform != null) Tween.KillAllOf(m_transform);
    }

    /// <summary>Called when the entity enters the pool.</summary>
    public virtual void Stop() => m_destoryTime = PoolSeconds;

    /// <summary>
    /// The object goes at the frame's end, so its owner can still take children out of it. A loading entity ends when its resource arrives.
    /// </summary>
    public virtual void Destroy()
    {
        m_bRevive = false;
        if (m_bNeedLoadResource)
        {
            m_LoadingDestory = true;
            return;
        }
        m_listRenderer.Clear();
        if (m_object != null) m_object.Destroy();
        ResourceFactory.Instance.UnLoadResource(m_res, m_resUnloadAtOnce);
        m_object = null;
        m_transform = null;
        m_res = null;
    }

    // ---- place

    public void SetPos(Vector3 pos)
    {
        m_entityInfo.m_vPos = pos;
        if (m_transform != null) m_transform.Position = pos;
    }

    public void SetLocalPos(Vector3 pos)
    {
        m_entityInfo.m_vPos = pos;
        if (m_transform != null) m_transform.LocalPosition = pos;
    }

    public void SetDirection(float y) => SetDirection(new Vector3(0, y, 0));

    /// <summary>Sets the local Euler angles, in degrees.</summary>
    public virtual void SetDirection(Vector3 angles)
    {
        m_entityInfo.m_vRotate = angles;
        if (m_transform != null) m_transform.LocalEuler = angles;
    }

    public virtual void SetRot(Quaternion rotation)
    {
        m_entityInfo.m_vRotate = Maths.ToEuler(rotation);
        if (m_transform != null) m_transform.Rotation = rotation;
    }

    public void SetScale(Vector3 scale)
    {
        m_entityInfo.m_vScale = scale;
        if (m_transform != null) m_transform.LocalScale = scale;
    }

    /// <summary>Puts the entity at the parent's origin, at scale 1. A null parent changes nothing.</summary>
    public virtual void SetParent(Transform? parent, bool bResetAngle = true)
    {
        if (parent == null) return;
        m_entityInfo.m_parent = parent;
        if (m_transform == null) return;
        m_transform.SetParent(parent, keepWorld: !bResetAngle);
        m_transform.LocalPosition = Vector3.Zero;
        m_transform.LocalScale = Vector3.One;
        if (bResetAngle) m_transform.LocalRotation = Quaternion.Identity;
    }

    public void ClearBind()
    {
        if (m_transform != null && m_transform.Parent != null) m_transform.SetParent(null, keepWorld: true);
    }

    public virtual Vector3 GetPos() => m_transform != null ? m_transform.Position : m_entityInfo.m_vPos;

    /// <summary>The position that was last set, also while the entity is hidden.</summary>
    public virtual Vector3 GetRealPos() => m_entityInfo.m_vPos;

    public virtual Quaternion GetRotateQua() => m_transform != null ? m_transform.Rotation : Quaternion.Identity;

    public virtual Vector3 GetRotate() => m_transform != null ? m_transform.LocalEuler : m_entityInfo.m_vRotate;

    public virtual Vector3 GetScale() => m_transform != null ? m_transform.LocalScale : Vector3.One;

    // ---- drawing

    /// <summary>Hiding moves the object far away. Showing doesn't move it back; its owner places it again.</summary>
    public virtual void SetShow(bool bActive, bool bStop = false)
    {
        m_entityInfo.m_active = bActive;
        if (m_object == null) return;
        if (IsLongLived) m_object.Active = bActive;
        if (!bActive) m_object.Transform.Position = m_fastPos;
        foreach (var renderer in m_listRenderer)
        {
            if (renderer == null) continue;
            if (!bActive) (renderer as TrailRenderer)?.Clear();
            renderer.Enabled = bActive;
        }
    }

    public virtual void SetLayer(eEntityLayer layer) => SetLayer((int)layer);

    /// <summary>Children without a renderer keep their layer.</summary>
    public virtual void SetLayer(int layer)
    {
        m_entityInfo.m_ilayer = layer;
        if (m_object == null) return;
        m_object.Layer = layer;
        foreach (var renderer in m_listRenderer)
            if (renderer != null) renderer.SceneObject.Layer = layer;
    }

    public void SetOrder(int order)
    {
        m_entityInfo.m_order = order;
        if (m_object == null || order == 0 && m_orderList == null) return;
        m_orderList ??= [.. m_listRenderer.Select(static renderer => renderer.SortingOrder)];
        for (var i = 0; i < m_listRenderer.Count; i++)
            if (m_listRenderer[i] != null) m_listRenderer[i].SortingOrder = order + m_orderList[i];
    }

    public void SetRenderQueue(int queue)
    {
        foreach (var renderer in m_listRenderer)
            for (var slot = 0; renderer != null && slot < renderer.MaterialCount; slot++) renderer.MaterialAt(slot)!.Queue = queue;
    }

    // ---- the collider

    BoxCollider? Box => m_object.OrNull()?.Get<BoxCollider>();

    public Vector3 GetBoxCenter() => Box?.Center ?? default;

    public Vector3 GetBoxSize() => Box?.Size ?? default;

    public void RemoveBoxCollider() => Box?.Destroy();
}
