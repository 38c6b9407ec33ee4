using Client.Common;
using Engine.Objects;

namespace ZorvGame;

/// <summary>A model, effect or sound of the presentation. It holds its resource and one copy of it.</summary>
class NewEntity
{
    public int m_hid;

    /// <summary>Null until the entity has loaded, and if its load has failed.</summary>
    public Transform? m_transform;

    Resource? _resource;
    bool _isDestroyed;

    public float GetLoadProcess() => _resource?.m_fDownLoadProcess ?? 0;

    /// <summary>Calls back when the load has succeeded or failed, unless the entity is destroyed by then.</summary>
    public void Load(EntityBaseInfo info, Action<NewEntity>? ready) => _resource = ResourceFactory.Instance.LoadResource(info.m_resID, resource =>
    {
        if (_isDestroyed) return;
        if (resource != null && Place(resource) is { } copy)
        {
            Util.SetLayer(copy, info.m_ilayer);
            (copy.Name, m_transform) = (resource.m_resInfo.strName, copy.Transform);
        }
        ready?.Invoke(this);
    });

    public void Destroy()
    {
        if (m_transform != null) m_transform.SceneObject.DestroyNow();
        ResourceFactory.Instance.UnLoadResource(_resource);
        (m_transform, _resource, _isDestroyed) = (null, null, true);
    }

    protected virtual SceneObject? Place(Resource resource) => resource.InstantiateSceneObject(null);
}
