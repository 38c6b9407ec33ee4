using Engine.Drawing;

namespace ZorvGame;

sealed class LightMapResource(ResInfo info) : Resource(info)
{
    List<Texture>? m_Tex;

    /// <summary>All textures of the bundle, in its order.</summary>
    public List<Texture>? GetTex() => m_Tex;

    public override bool OnLoadedLogic()
    {
        m_Tex = m_assertBundle?.LoadAll<Texture>();
        return true;
    }

    /// <summary>Leaves m_state unchanged, so only IsDestroyed tells that a light map is gone.</summary>
    public override void Destroy()
    {
        m_Tex?.ForEach(static texture => texture.DestroyNow());
        m_Tex = null;
        var state = m_state;
        base.Destroy();
        m_state = state;
    }
}
