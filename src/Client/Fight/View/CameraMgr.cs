using Engine.Drawing;
using Engine.Objects;
using Engine.Sounds;

namespace ZorvGame;

/// <summary>The battle's side of the main camera. It keeps the listener and the fog, but doesn't move the camera yet.</summary>
sealed class CameraMgr : ServerSingleton<CameraMgr>
{
    SoundListener? _listener;

    public Transform? m_camTrans { get; private set; }

    public override void Init()
    {
        m_camTrans = Camera.Main?.Transform;
        _listener = m_camTrans?.Find("audio")?.SceneObject.GetOrAdd<SoundListener>();
    }

    /// <param name="isSLG">True is the city, which has no fog.</param>
    public void SwitchCamera(bool isSLG)
    {
        if (isSLG) Surroundings.Fog = false;
    }

    public void SetAudioListenerEnable(bool enable)
    {
        if (_listener != null) _listener.Enabled = enable;
    }

    public void SetViewType(int viewType) { }

    public void OnReload()
    {
        SwitchCamera(isSLG: true);
        SetAudioListenerEnable(false);
    }
}
