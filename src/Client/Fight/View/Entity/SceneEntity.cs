using Engine.Drawing.Painting;

namespace ZorvGame;

/// <summary>The model of a battle's scene.</summary>
sealed class SceneEntity : NewEntity
{
    protected override void UpdateBaseInfo(Resource resource)
    {
        base.UpdateBaseInfo(resource);
        if (m_object != null) StaticBatching.Combine(m_object);
    }
}
