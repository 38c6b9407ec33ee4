using Engine;
using Engine.Sounds;

namespace ZorvGame;

sealed class SoundResource(ResInfo info) : Resource(info)
{
    SoundClip? m_audioClip;

    public SoundClip? GetAudioClip() => m_audioClip;

    public override bool OnLoadedLogic()
    {
        m_audioClip = m_assertBundle != null ? m_assertBundle.Load<SoundClip>(m_resInfo.strName) : GetAsset<SoundClip>();
        if (m_audioClip == null) Log.Error("fight", "声音资源为空：" + m_resInfo.strName);
        return m_audioClip != null;
    }

    public override void Destroy()
    {
        base.Destroy();
        m_audioClip = null;
    }
}
